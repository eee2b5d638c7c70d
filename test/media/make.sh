#!/usr/bin/env bash
# Makes the test clips again (needs ffmpeg). They are committed, so nobody has to.
set -euo pipefail
cd "$(dirname "$0")"
encode() { ffmpeg -v error -y "$@"; }

encode -f lavfi -i 'testsrc=size=320x180:rate=10:duration=20' -f lavfi -i 'sine=frequency=440:duration=20' \
  -c:v libx264 -profile:v baseline -pix_fmt yuv420p -crf 34 -g 10 -c:a aac -b:a 16k -ar 22050 -ac 1 \
  -movflags +faststart clip.mp4
encode -i clip.mp4 -c copy -f mpegts clip.mpegts
encode -i clip.mp4 -f lavfi -i 'sine=frequency=660:duration=20' -map 0:v -map 0:a -map 1:a \
  -c:v copy -c:a aac -b:a 16k -ar 22050 -ac 1 \
  -metadata:s:a:0 language=fre -metadata:s:a:1 language=eng -disposition:a:0 default -disposition:a:1 0 clip.mkv
# Segments are served as ".ts" but stored as ".mpegts", which no tool takes for TypeScript.
encode -i clip.mp4 -c copy -f hls -hls_time 4 -hls_playlist_type vod -hls_segment_filename 'segment-%d.mpegts' clip.m3u8
sed -i 's/\.mpegts$/.ts/' clip.m3u8
