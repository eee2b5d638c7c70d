// Each marker reads folded text and captures a whole token.
// "Young adult" is a genre for teenagers and Adult Swim shows cartoons, so they are markers in none of them. Hot
// Bird is a satellite.

export const ADULT_NAME_MARKER = /(?:^| )(xxx|(?<!young )adult(?! swim)|\+18|18 ?\+|porn[a-z\d]*)(?= |$)/;

/** A raw name without any of these cannot fold to a marker; beyond ASCII, an accent may hide one. */
export const ADULT_NAME_HINT = /xxx|adult|porn|[+\u0080-\uffff]/i;

export const ADULT_GROUP_MARKER =
  /(?:^| )(xxx|(?<!young )adult[eo]?s?(?! swim)|\+18|18 ?\+|hot(?! bird)|(?:porn|erotic)[a-z\d]*)(?= |$)/;

export const ADULT_GENRE_MARKER =
  /(?:^| )(x{3,}|(?<!young )adult(?:[eo]s?)?(?! swim)|\+18|18 ?\+|(?:porn|eroti)[a-z\d]*)(?= |$)/;

/** The title of three action films: "xXx", "xXx 2 : The Next Level" and "xXx : Reactivated". */
export const ACTION_FILM_XXX = /^xXx(?= *(?:$|[2:(]))/;
