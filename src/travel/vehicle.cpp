#include "travel/vehicle.h"

#include <algorithm>
#include <cmath>

#include "core/audio.h"
#include "overworld/camera.h"
#include "runtime/world.h"

void Vehicle::recover() {
    if (blink > 0 && ++blink > 120) blink = 0;
    alpha = blink > 0 && (blink - 1) % 10 < 5 ? 0.2 : 1;
}
void Vehicle::lose_hp(Kind flash) {
    blink = 1;
    create(flash, x, y, depth - 5);
    sound("snd_darkshot");
    jolt(4);
    hp = std::max(0, hp - 1);
}
bool Vehicle::glided_to(Vec place) {
    x = glide(x, place.x, 0.05);
    y = glide(y, place.y, 0.05);
    if (std::fabs(x - place.x) >= 1 || std::fabs(y - place.y) >= 1) return false;
    x = place.x;
    y = place.y;
    return true;
}
bool Vehicle::faded_out() {
    black = step_to(black, 1, 0.01);
    if (black < 1) return false;
    if (++scene.wait == 5) {
        music_mode = MusicMode::nobody;
        silence();
    }
    return scene.wait >= 120;
}
