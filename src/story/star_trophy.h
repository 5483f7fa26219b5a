#pragma once

void award_star();  // the scene of the star trophy, which gives the heroine back
