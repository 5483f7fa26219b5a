#pragma once
#include "shops/shop.h"

// Talks that traders in several towns share, as numbers of texts. "631>1934 | 632>3208" offers the answers 631 and 632,
// which lead to the texts 1934 and 3208.
inline constexpr Talks skill_trader = "1940-1941, 658>1944 | 632>1942 | 633>1922, 1942-1943 end, 1944 end, 1922 end";
inline constexpr Talks part_trader = "1929-1930, 631>1934 | 632>3208 | 633>1922, 3208-3209 end, 1922 end, 1934 end";
inline constexpr Talks merchant = "3213, 1920, 658>1921 | 632>1923 | 633>1922, 1923-1924 end, 1921 end, 1922 end";
