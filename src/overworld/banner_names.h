#pragma once

// Numbers of the texts with the names of places, one for each picture of the banner; 0: none.
constexpr int banner_names[] = {9654, 9655, 9671, 9656, 9657, 9658, 9659, 9660, 9661,  9662, 9663,
                                9664, 9665, 9666, 9667, 9668, 0,    9669, 9670, 11058, 11062};
