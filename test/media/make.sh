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

# The sample's media show its own drawings: "stills.mts" writes them, and the subtitles, into a folder.
work=$(mktemp -d)
trap 'rm -r "$work"' EXIT
(cd ../.. && npx tsx test/media/stills.mts "$work")
for svg in "$work"/*.svg; do encode -i "$svg" "${svg%.svg}.png"; done
label='fontcolor=white:font=Roboto:fontsize=15:box=1:boxcolor=black@0.45:boxborderw=6:y=18'

# Twenty seconds that end where they begin, in five segments: the stand-in plays them in a loop.
# At 32 kHz a segment holds a whole number of audio frames.
encode -loop 1 -framerate 15 -t 20 -i "$work/live.png" -f lavfi -i 'anullsrc=r=32000:cl=mono' \
  -vf "scale=1920:-2,crop=1600:900:160+160*sin(2*PI*t/20):90,scale=640:360,drawtext=$label:x=w-tw-22:text=DIRECT" \
  -c:v libx264 -profile:v baseline -preset veryslow -pix_fmt yuv420p -crf 29 -g 60 -sc_threshold 0 \
  -af atrim=end_sample=638976 -c:a aac -b:a 16k -f hls -hls_time 4 -hls_list_size 0 \
  -hls_segment_filename 'live-%d.mpegts' "$work/live.m3u8"

# Half an hour with its time in a corner, and another picture every two minutes.
encode -framerate 1/120 -i "$work/film-%d.png" -f lavfi -i 'anullsrc=r=8000:cl=mono' -t 1800 \
  -vf "scale=640:360,fps=2,drawtext=$label:x=22:text='%{pts\:gmtime\:0\:%M\\\\\:%S}'" \
  -c:v libx264 -profile:v main -bf 0 -preset veryslow -pix_fmt yuv420p -crf 36 -g 40 -c:a aac -b:a 8k \
  -metadata:s:a:0 language=fre -movflags +faststart film.mp4
encode -i film.mp4 -i "$work/fre.srt" -i "$work/eng.srt" -map 0:v -map 0:a -map 0:a -map 1 -map 2 -c copy \
  -metadata:s:a:0 language=fre -metadata:s:a:1 language=eng -disposition:a:0 default -disposition:a:1 0 \
  -metadata:s:s:0 language=fre -metadata:s:s:1 language=eng -disposition:s:0 0 film.mkv
