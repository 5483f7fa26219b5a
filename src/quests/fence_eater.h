#pragma once

bool bait_is_missing();  // the heroine has read all clues of the fence eater, but has no mint for the trap
