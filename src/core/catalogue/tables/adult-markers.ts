// Each marker reads folded text and captures a whole token.
// "Young adult" is a genre for teenagers, so it is a marker in none of them.

export const ADULT_NAME_MARKER = /(?:^| )(xxx|(?<!young )adult|18 ?\+|porn[a-z\d]*)(?= |$)/;

/** A raw name without any of these is not worth folding to look for the marker. */
export const ADULT_NAME_HINT = /xxx|adult|porn|\+/i;

export const ADULT_GROUP_MARKER =
  /(?:^| )(xxx|(?<!young )adult[eo]?s?|18 ?\+|hot|(?:porn|erotic)[a-z\d]*)(?= |$)/;

export const ADULT_GENRE_MARKER =
  /(?:^| )(x{3,}|(?<!young )adult(?:[eo]s?)?|18 ?\+|(?:porn|eroti)[a-z\d]*)(?= |$)/;
