// Writes a picture of a whole room, with one pixel for each pixel of the game:
//   build/play/room_picture FILE.png ROOM [STORY [walls]]
#include <algorithm>
#include <iostream>
#include <string>

#include "core/state.h"
#include "driver/driver.h"
#include "overworld/camera.h"
#include "overworld/heroine.h"
#include "painting/frame.h"
#include "painting/paint.h"
#include "painting/pictures.h"
#include "run/game.h"
#include "runtime/world.h"

int main(int count, char** words) {
    if (count < 3) {
        std::cerr << "usage: room_picture FILE.png ROOM [STORY [walls]]\n";
        return 2;
    }
    const std::string room = words[2];
    if (room == "rm_world_map" || room.find("_network_") != room.npos) {
        std::cerr << "the view cannot be moved there: it follows the ship or the dive\n";
        return 2;
    }
    prepare_game(game_folder());
    Driver driver;
    driver.room(room, -300, -300);
    driver.set("story", count > 3 ? words[3] : "200");  // 200: after the end, so that no scene of the story waits
    driver.room(room, -300, -300);
    destroy_all("obj_cutscene_control");  // so that no scene begins
    driver.frames(250);                   // frames until the banner with the room's name has gone
    driver.set("mode", std::to_string(static_cast<int>(Mode::locked)));
    heroine->visible = false;
    camera->held = true;

    const int width = static_cast<int>(room_size().x), height = static_cast<int>(room_size().y);
    pixman_image_t* all = pixman_image_create_bits(PIXMAN_a8r8g8b8, width, height, nullptr, 0);
    Painter painter;
    constexpr int zoom = Painter::zoom;
    for (int top = 0; top < height; top += 180)
        for (int left = 0; left < width; left += 320) {
            camera->x = std::min(left, width - 320) + 160;
            camera->y = std::min(top, height - 180) + 90;
            driver.frames(1);
            draw_frame(painter);
            // a scene may have moved the view, so the picture is taken from where the view is now
            const int right = std::clamp(left - static_cast<int>(view.x), 0, 320 - std::min(320, width - left));
            const int down = std::clamp(top - static_cast<int>(view.y), 0, 180 - std::min(180, height - top));
            for (int y = 0; y < std::min(180, height - top); ++y)
                for (int x = 0; x < std::min(320, width - left); ++x)
                    pixman_image_get_data(all)[(top + y) * pixman_image_get_stride(all) / 4 + left + x] =
                        painter.pixels()[((y + down) * zoom + 1) * Painter::width + (x + right) * zoom + 1] |
                        0xff000000;
        }
    if (count > 4)
        each("obj_wall_base", [&](const Instance& wall) {
            const Box box = box_of(wall);
            const pixman_color_t red{0x6000, 0, 0, 0x6000};
            const pixman_box32_t area{int(std::max(0.0, box.left)), int(std::max(0.0, box.top)), int(box.right),
                                      int(box.bottom)};
            pixman_image_fill_boxes(PIXMAN_OP_OVER, all, &red, 1, &area);
        });
    return save_png(words[1], all) ? 0 : 1;
}
