#include "overworld/stars.h"

#include "overworld/camera.h"
#include "painting/paint.h"
#include "runtime/random.h"
#include "runtime/world.h"

void Stars::scatter() {
    for (auto& layer : stars_)
        for (Vec& star : layer) {
            star.x = rng.real(left, right);
            star.y = rng.real(top, bottom);
        }
}
void Stars::draw(Painter& paint) const {
    static constexpr Sprite pictures[] = {"spr_stars_1", "spr_stars_2", "spr_stars_3"};
    const Vec middle = view_middle();
    const int paces[] = {frames / 18 % 6, frames / 12 % 6};
    for (std::size_t layer = 0; layer < stars_.size(); ++layer)
        for (const std::size_t star : {0, 1, 4, 5, 8, 9, 12, 13}) {  // only these 8 of a layer's 16 places get a star
            const double scale = star < 8 ? small : large;
            paint.sprite(pictures[layer], paces[star / 4 % 2], (middle.x + stars_[layer][star].x) * 0.9,
                         (middle.y + stars_[layer][star].y) * 0.96, {.xscale = scale, .yscale = scale});
        }
}
Vec view_middle() {
    const Vec size = room_size();
    return {std::clamp(camera->x, view.width / 2, std::max(view.width / 2, size.x - view.width / 2)),
            std::clamp(camera->y, view.height / 2, std::max(view.height / 2, size.y - view.height / 2))};
}
