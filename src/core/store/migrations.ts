/**
 * Describes one step of the schema, and the list below builds the whole schema by running such
 * steps in ascending order. Most steps create tables or add columns, but some also convert rows: 4
 * derives language_status, 18 moves a list out of kv, 23 fills title_key and 24 marks examined
 * films. A step may rely on everything before it, as 24 does on tables from 5 and 6. A NOT NULL
 * column added to an existing table needs a default, as SQLite refuses it otherwise. Versions must
 * stay gapless from 1, because the tests use them as list positions.
 */
export type Migration = { version: number; name: string; sql: string };

/** The history of the schema. A phone may hold any of these versions: add to the list, never edit it. */
export const MIGRATIONS: readonly Migration[] = [
  {
    version: 1,
    name: 'initial library schema',
    sql: `
      CREATE TABLE sources (
        id TEXT PRIMARY KEY,
        name TEXT NOT NULL,
        type TEXT NOT NULL,
        display_location TEXT NOT NULL,
        secret_ref TEXT,
        status TEXT NOT NULL,
        last_sync_at INTEGER,
        last_success_at INTEGER,
        last_error_kind TEXT,
        counts_json TEXT NOT NULL DEFAULT '{}',
        epg_display_url TEXT,
        epg_enabled INTEGER NOT NULL DEFAULT 0,
        priority INTEGER NOT NULL DEFAULT 0,
        enabled INTEGER NOT NULL DEFAULT 1,
        created_at INTEGER NOT NULL
      );
      CREATE TABLE entries (
        id TEXT PRIMARY KEY,
        source_id TEXT NOT NULL REFERENCES sources(id) ON DELETE CASCADE,
        entry_key TEXT NOT NULL,
        kind TEXT NOT NULL,
        canonical_key TEXT NOT NULL,
        raw_name TEXT NOT NULL,
        raw_group TEXT,
        display_name TEXT NOT NULL,
        known INTEGER NOT NULL DEFAULT 0,
        locator TEXT NOT NULL,
        logo_url TEXT,
        tvg_id TEXT,
        channel_number INTEGER,
        language TEXT NOT NULL,
        language_confidence REAL NOT NULL,
        country TEXT,
        category TEXT NOT NULL,
        category_confidence REAL NOT NULL,
        quality TEXT,
        codec TEXT,
        audio_version TEXT,
        backup INTEGER NOT NULL DEFAULT 0,
        adult INTEGER NOT NULL DEFAULT 0,
        popularity INTEGER NOT NULL,
        year INTEGER,
        season INTEGER,
        episode INTEGER,
        headers_json TEXT,
        content_hash TEXT NOT NULL,
        updated_at INTEGER NOT NULL,
        UNIQUE (source_id, entry_key)
      );
      CREATE INDEX entries_canonical ON entries (canonical_key);
      CREATE INDEX entries_source_kind ON entries (source_id, kind);
      CREATE TABLE channels (
        id TEXT PRIMARY KEY,
        canonical_key TEXT NOT NULL UNIQUE,
        name TEXT NOT NULL,
        logo_url TEXT,
        category TEXT NOT NULL,
        language TEXT NOT NULL,
        country TEXT,
        number INTEGER,
        tvg_ids TEXT NOT NULL DEFAULT '[]',
        epg_channel_id TEXT,
        variant_count INTEGER NOT NULL,
        popularity INTEGER NOT NULL,
        adult INTEGER NOT NULL DEFAULT 0,
        search_text TEXT NOT NULL,
        updated_at INTEGER NOT NULL
      );
      CREATE INDEX channels_browse ON channels (language, adult, popularity, name);
      CREATE INDEX channels_category ON channels (category, popularity);
      CREATE INDEX channels_epg ON channels (epg_channel_id);
      CREATE TABLE movies (
        id TEXT PRIMARY KEY,
        canonical_key TEXT NOT NULL UNIQUE,
        title TEXT NOT NULL,
        year INTEGER,
        poster_url TEXT,
        language TEXT NOT NULL,
        audio_versions TEXT NOT NULL DEFAULT '[]',
        variant_count INTEGER NOT NULL,
        adult INTEGER NOT NULL DEFAULT 0,
        search_text TEXT NOT NULL,
        updated_at INTEGER NOT NULL
      );
      CREATE INDEX movies_browse ON movies (language, adult, title);
      CREATE TABLE programs (
        epg_channel_id TEXT NOT NULL,
        start INTEGER NOT NULL,
        stop INTEGER NOT NULL,
        title TEXT NOT NULL,
        description TEXT,
        category TEXT,
        source_id TEXT NOT NULL REFERENCES sources(id) ON DELETE CASCADE,
        PRIMARY KEY (epg_channel_id, start)
      );
      CREATE INDEX programs_stop ON programs (stop);
      CREATE TABLE favorites (
        item_type TEXT NOT NULL,
        item_id TEXT NOT NULL,
        created_at INTEGER NOT NULL,
        PRIMARY KEY (item_type, item_id)
      );
      CREATE TABLE watch_history (
        item_type TEXT NOT NULL,
        item_id TEXT NOT NULL,
        variant_id TEXT,
        watched_at INTEGER NOT NULL,
        PRIMARY KEY (item_type, item_id)
      );
      CREATE INDEX watch_history_recent ON watch_history (watched_at DESC);
      CREATE TABLE playback_progress (
        item_type TEXT NOT NULL,
        item_id TEXT NOT NULL,
        position_ms INTEGER NOT NULL,
        duration_ms INTEGER,
        updated_at INTEGER NOT NULL,
        PRIMARY KEY (item_type, item_id)
      );
      CREATE TABLE variant_stats (
        variant_id TEXT PRIMARY KEY,
        attempts INTEGER NOT NULL DEFAULT 0,
        successes INTEGER NOT NULL DEFAULT 0,
        last_startup_ms INTEGER,
        last_failure_at INTEGER
      );
      CREATE TABLE variant_overrides (
        channel_id TEXT PRIMARY KEY,
        variant_id TEXT NOT NULL
      );
      CREATE TABLE kv (
        key TEXT PRIMARY KEY,
        value TEXT NOT NULL
      );`,
  },
  {
    version: 2,
    name: 'guide windows, guide channels, first seen',
    sql: `
      ALTER TABLE programs ADD COLUMN search_text TEXT NOT NULL DEFAULT '';
      CREATE INDEX programs_window ON programs (epg_channel_id, stop, start);
      CREATE INDEX programs_start ON programs (start);
      CREATE TABLE epg_channels (
        source_id TEXT NOT NULL REFERENCES sources(id) ON DELETE CASCADE,
        id TEXT NOT NULL,
        names_json TEXT NOT NULL DEFAULT '[]',
        icon_url TEXT,
        stream_key TEXT,
        PRIMARY KEY (source_id, id)
      );
      CREATE INDEX epg_channels_stream ON epg_channels (source_id, stream_key);
      ALTER TABLE channels ADD COLUMN epg_match TEXT;
      ALTER TABLE channels ADD COLUMN first_seen_at INTEGER;
      CREATE INDEX channels_first_seen ON channels (first_seen_at);`,
  },
  {
    version: 3,
    name: 'films and series catalogues',
    sql: `
      ALTER TABLE entries ADD COLUMN meta_json TEXT;
      CREATE INDEX entries_kind ON entries (kind, canonical_key);
      CREATE INDEX entries_episodes ON entries (canonical_key, season, episode) WHERE kind = 'series-episode';
      DROP TABLE movies;
      CREATE TABLE movies (
        id TEXT PRIMARY KEY,
        canonical_key TEXT NOT NULL UNIQUE,
        title TEXT NOT NULL,
        year INTEGER,
        poster_url TEXT,
        backdrop_url TEXT,
        plot TEXT,
        credits TEXT,
        language TEXT NOT NULL,
        language_confidence REAL NOT NULL,
        audio_versions TEXT NOT NULL DEFAULT '[]',
        french INTEGER NOT NULL DEFAULT 0,
        vostfr INTEGER NOT NULL DEFAULT 0,
        marked INTEGER NOT NULL DEFAULT 0,
        genres_json TEXT NOT NULL DEFAULT '[]',
        rating REAL,
        duration_ms INTEGER,
        added_at INTEGER,
        variant_count INTEGER NOT NULL,
        adult INTEGER NOT NULL DEFAULT 0,
        search_text TEXT NOT NULL,
        updated_at INTEGER NOT NULL
      );
      CREATE INDEX movies_title ON movies (adult, title);
      CREATE INDEX movies_added ON movies (adult, added_at);
      CREATE TABLE series (
        id TEXT PRIMARY KEY,
        canonical_key TEXT NOT NULL UNIQUE,
        title TEXT NOT NULL,
        year INTEGER,
        poster_url TEXT,
        backdrop_url TEXT,
        plot TEXT,
        credits TEXT,
        language TEXT NOT NULL,
        language_confidence REAL NOT NULL,
        audio_versions TEXT NOT NULL DEFAULT '[]',
        french INTEGER NOT NULL DEFAULT 0,
        vostfr INTEGER NOT NULL DEFAULT 0,
        marked INTEGER NOT NULL DEFAULT 0,
        genres_json TEXT NOT NULL DEFAULT '[]',
        rating REAL,
        added_at INTEGER,
        season_count INTEGER,
        episode_count INTEGER,
        variant_count INTEGER NOT NULL,
        adult INTEGER NOT NULL DEFAULT 0,
        search_text TEXT NOT NULL,
        updated_at INTEGER NOT NULL
      );
      CREATE INDEX series_title ON series (adult, title);
      CREATE INDEX series_added ON series (adult, added_at);
      CREATE TABLE vod_genres (
        item_type TEXT NOT NULL,
        item_id TEXT NOT NULL,
        genre TEXT NOT NULL,
        PRIMARY KEY (item_type, genre, item_id)
      );
      CREATE INDEX vod_genres_item ON vod_genres (item_type, item_id);
      CREATE TABLE series_loaded (
        source_id TEXT NOT NULL REFERENCES sources(id) ON DELETE CASCADE,
        entry_key TEXT NOT NULL,
        loaded_at INTEGER NOT NULL,
        PRIMARY KEY (source_id, entry_key)
      );
      CREATE INDEX playback_progress_recent ON playback_progress (updated_at DESC);`,
  },
  {
    version: 4,
    name: 'vod language probe status',
    sql: `
      ALTER TABLE entries ADD COLUMN language_status TEXT NOT NULL DEFAULT 'unknown';
      UPDATE entries SET language_status = CASE
        WHEN language_confidence >= 0.3 THEN 'decided'
        WHEN ABS(language_confidence - 0.2) < 0.001 THEN 'hint'
        ELSE 'unknown'
      END;`,
  },
  {
    version: 5,
    name: 'playback track languages',
    sql: `
      CREATE TABLE variant_tracks (
        variant_id TEXT PRIMARY KEY,
        audio_langs TEXT NOT NULL,
        subtitle_langs TEXT NOT NULL,
        updated_at INTEGER NOT NULL
      );`,
  },
  {
    version: 6,
    name: 'track origin and header probe memory',
    sql: `
      ALTER TABLE variant_tracks ADD COLUMN origin TEXT NOT NULL DEFAULT 'playback';
      CREATE TABLE header_probes (
        variant_id TEXT PRIMARY KEY,
        result TEXT NOT NULL,
        probed_at INTEGER NOT NULL
      );`,
  },
  {
    version: 7,
    name: 'audio languages of films and series',
    sql: `
      ALTER TABLE movies ADD COLUMN audio_langs TEXT NOT NULL DEFAULT '[]';
      ALTER TABLE series ADD COLUMN audio_langs TEXT NOT NULL DEFAULT '[]';`,
  },
  {
    version: 8,
    name: 'live watch log',
    sql: `
      CREATE TABLE watch_log (
        channel_id TEXT NOT NULL,
        started_at INTEGER NOT NULL,
        duration_ms INTEGER,
        category TEXT,
        PRIMARY KEY (channel_id, started_at)
      );
      CREATE INDEX watch_log_started ON watch_log (started_at DESC);`,
  },
  {
    version: 9,
    name: 'source account health and failure streaks',
    sql: `
      ALTER TABLE sources ADD COLUMN account_json TEXT;
      ALTER TABLE variant_stats ADD COLUMN consecutive_failures INTEGER NOT NULL DEFAULT 0;
      ALTER TABLE variant_stats ADD COLUMN failing_since INTEGER;`,
  },
  {
    version: 10,
    name: 'semantic search embeddings',
    sql: `
      CREATE TABLE item_embeddings (
        item_kind TEXT NOT NULL,
        item_id TEXT NOT NULL,
        model_id TEXT NOT NULL,
        dims INTEGER NOT NULL,
        text_hash TEXT NOT NULL,
        vector BLOB NOT NULL,
        updated_at INTEGER NOT NULL,
        PRIMARY KEY (item_kind, item_id, model_id)
      );
      CREATE INDEX item_embeddings_model ON item_embeddings (model_id, item_kind);`,
  },
  {
    version: 11,
    name: 'interests',
    sql: `
      CREATE TABLE interests (
        id TEXT PRIMARY KEY,
        kind TEXT NOT NULL,
        label TEXT NOT NULL,
        terms_json TEXT NOT NULL DEFAULT '[]',
        notify INTEGER NOT NULL DEFAULT 0,
        adult INTEGER NOT NULL DEFAULT 0,
        created_at INTEGER NOT NULL
      );
      CREATE INDEX interests_created ON interests (created_at);`,
  },
  {
    version: 12,
    name: 'translations cache',
    sql: `
      CREATE TABLE translations (
        hash TEXT PRIMARY KEY,
        fr TEXT NOT NULL,
        created_at INTEGER NOT NULL
      ) WITHOUT ROWID;`,
  },
  {
    version: 13,
    name: 'catch-up archive days per live variant',
    sql: `
      ALTER TABLE entries ADD COLUMN archive_days INTEGER NOT NULL DEFAULT 0;`,
  },
  {
    version: 14,
    name: 'director and cast of films and series',
    sql: `
      ALTER TABLE movies ADD COLUMN directors_json TEXT NOT NULL DEFAULT '[]';
      ALTER TABLE movies ADD COLUMN cast_json TEXT NOT NULL DEFAULT '[]';
      ALTER TABLE series ADD COLUMN directors_json TEXT NOT NULL DEFAULT '[]';
      ALTER TABLE series ADD COLUMN cast_json TEXT NOT NULL DEFAULT '[]';`,
  },
  {
    version: 15,
    name: 'monthly viewing totals',
    sql: `
      CREATE TABLE watch_months (
        month TEXT NOT NULL,
        dimension TEXT NOT NULL,
        key TEXT NOT NULL,
        label TEXT,
        watched_ms INTEGER NOT NULL DEFAULT 0,
        plays INTEGER NOT NULL DEFAULT 0,
        PRIMARY KEY (month, dimension, key)
      ) WITHOUT ROWID;`,
  },
  {
    version: 16,
    name: 'programme text language',
    sql: `
      ALTER TABLE programs ADD COLUMN text_language TEXT;`,
  },
  {
    version: 17,
    name: 'translation kind',
    sql: `
      ALTER TABLE translations ADD COLUMN kind TEXT NOT NULL DEFAULT 'work';
      CREATE INDEX translations_kind_created ON translations (kind, created_at);`,
  },
  {
    version: 18,
    name: 'seen titles',
    sql: `
      CREATE TABLE seen_items (
        item_id TEXT PRIMARY KEY,
        seen_at INTEGER NOT NULL
      ) WITHOUT ROWID;
      CREATE INDEX seen_items_at ON seen_items (seen_at);
      -- The old list held the most recent title first; negative times keep that order.
      INSERT OR IGNORE INTO seen_items (item_id, seen_at)
      SELECT item.value, -item.key
      FROM json_each((
        SELECT value FROM kv
        WHERE key = 'seen' AND CASE WHEN json_valid(value) THEN json_type(value) = 'array' END
      )) AS item
      WHERE item.type = 'text'
      ORDER BY item.key;
      DELETE FROM kv WHERE key = 'seen';`,
  },
  {
    version: 19,
    name: 'sort indexes of films and series',
    sql: `
      CREATE INDEX movies_recent ON movies (adult, (added_at IS NULL), added_at DESC, title);
      CREATE INDEX movies_popular ON movies (adult, (rating IS NULL), rating DESC, title);
      CREATE INDEX series_recent ON series (adult, (added_at IS NULL), added_at DESC, title);
      CREATE INDEX series_popular ON series (adult, (rating IS NULL), rating DESC, title);`,
  },
  {
    version: 20,
    name: 'offline downloads',
    sql: `
      CREATE TABLE downloads (
        item_id TEXT PRIMARY KEY,
        kind TEXT NOT NULL,
        series_id TEXT,
        season INTEGER,
        episode INTEGER,
        title TEXT NOT NULL,
        subtitle TEXT,
        artwork_url TEXT,
        variant_id TEXT NOT NULL,
        source_id TEXT NOT NULL,
        locator TEXT NOT NULL,
        headers_json TEXT,
        container TEXT NOT NULL,
        file_name TEXT NOT NULL,
        status TEXT NOT NULL,
        bytes_total INTEGER,
        bytes_done INTEGER NOT NULL DEFAULT 0,
        fail_reason TEXT,
        attempts INTEGER NOT NULL DEFAULT 0,
        kept INTEGER NOT NULL DEFAULT 0,
        queued_at INTEGER NOT NULL,
        completed_at INTEGER,
        watched_at INTEGER,
        expired_at INTEGER,
        warned_at INTEGER,
        freed_bytes INTEGER
      );
      CREATE INDEX downloads_status ON downloads (status, queued_at);
      CREATE INDEX downloads_series ON downloads (series_id);`,
  },
  {
    version: 21,
    name: 'adult downloads',
    sql: 'ALTER TABLE downloads ADD COLUMN adult INTEGER NOT NULL DEFAULT 0;',
  },
  {
    version: 22,
    name: 'dates at which downloads are deleted',
    sql: `
      ALTER TABLE downloads ADD COLUMN due_at INTEGER;
      DELETE FROM kv WHERE key = 'downloads.warnings-scheduled';`,
  },
  {
    version: 23,
    name: 'titles of films and series in French order',
    // A search text starts with the folded title.
    sql: ['movies', 'series']
      .map(
        (works) => `
      ALTER TABLE ${works} ADD COLUMN title_key TEXT NOT NULL DEFAULT '';
      UPDATE ${works} SET title_key =
        replace(substr(search_text, 1, instr(search_text || ' | ', ' | ') - 1), 'œ', 'oe');
      DROP INDEX ${works}_title;
      DROP INDEX ${works}_recent;
      DROP INDEX ${works}_popular;
      CREATE INDEX ${works}_title ON ${works} (adult, title_key);
      CREATE INDEX ${works}_recent ON ${works} (adult, (added_at IS NULL), added_at DESC, title_key);
      CREATE INDEX ${works}_popular ON ${works} (adult, (rating IS NULL), rating DESC, title_key);`,
      )
      .join('\n'),
  },
  {
    version: 24,
    name: 'films whose languages were examined',
    sql: `
      ALTER TABLE entries ADD COLUMN is_examined INTEGER NOT NULL DEFAULT 0;
      UPDATE entries SET is_examined = 1 WHERE kind = 'movie' AND (
        language_status = 'unavailable'
        OR id IN (SELECT variant_id FROM variant_tracks)
        OR (id IN (SELECT variant_id FROM header_probes) AND (
          language_status = 'hint' OR (language_status = 'decided' AND ABS(language_confidence - 0.8) < 0.001)
        ))
      );
      CREATE INDEX entries_examined ON entries (source_id, entry_key) WHERE is_examined = 1;`,
  },
  {
    version: 25,
    name: 'items that got another id',
    sql: `
      CREATE TABLE moved_items (
        former_id TEXT PRIMARY KEY,
        id TEXT NOT NULL,
        canonical_key TEXT NOT NULL
      ) WITHOUT ROWID;
      CREATE INDEX moved_items_id ON moved_items (id);`,
  },
  {
    version: 26,
    name: 'titles that the library has held',
    // The former lists held too few titles to tell which ones are new: the next look at the library starts over.
    sql: `
      CREATE TABLE known_titles (
        canonical_key TEXT PRIMARY KEY,
        is_awaited INTEGER NOT NULL
      ) WITHOUT ROWID;
      DELETE FROM kv WHERE key IN ('notices.personal.titles', 'notices.personal.series');`,
  },
];
