#pragma once

// The attack "resonance wave" of Chaos: six pulses leave an orb, and only the real ones hurt. A panel, which the studio
// draws from this table, shows from the start which are real. Each row is one of the panel's four pictures.
constexpr bool real_pulses[4][6] = {{1, 0, 0, 1, 0, 0}, {0, 1, 0, 1, 0, 1}, {0, 0, 1, 0, 0, 1}, {1, 0, 0, 0, 1, 0}};
