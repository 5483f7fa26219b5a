#include "scenes/placed.h"

#include <algorithm>

#include "core/state.h"
#include "core/step_order.h"
#include "overworld/camera.h"
#include "overworld/heroine.h"
#include "overworld/warp.h"
#include "runtime/log.h"
#include "runtime/world.h"

static std::vector<const PlacedScene*>& all_scenes() {
    static std::vector<const PlacedScene*> all;
    return all;
}
const std::vector<const PlacedScene*>& placed_scenes() { return all_scenes(); }
PlacedScenes::PlacedScenes(std::span<const PlacedScene> list, const char* file) {
    for (const PlacedScene& one : list) {
        const bool known = std::ranges::find(all_scenes(), one.kind, &PlacedScene::kind) != all_scenes().end();
        all_scenes().push_back(&one);
        if (!known) Types({row<SceneHere>(one.kind, step_order::placed_scenes)}, file);
    }
}

void SceneHere::start() {
    const auto at = std::ranges::find(all_scenes(), acts_as(), &PlacedScene::kind);
    if (at != all_scenes().end()) rules = *at;
    if (rules && rules->figure) {
        pose(rules->figure, 0, 1);
        depth = -y;
    } else {
        sprite = {};  // invisible, without a shadow
        give_width(*this);
    }
}
void SceneHere::begin() {
    if (!rules || scene.running()) return;
    scene.owner = *this;
    scene.play(rules->script);
    scene.clock = rules->clock;
    if (rules->story >= 0) game.story = rules->story;
    game.mode = Mode::frozen;
    heroine->stop();
    rules->first(scene);
}
bool SceneHere::due() const {
    return rules && rules->begins == Begins::by_itself && when_holds() && rules->when.holds();
}
void SceneHere::step() {
    if (!scene.running()) {
        if (!due()) return;
        begin();
    }
    if (game.mode != Mode::battle) game.mode = Mode::frozen;
    rules->always(scene);
    scene.step(rules->cues);
}
void SceneHere::contact(Instance&) {
    if (scene.running() || game.mode != Mode::free || !when_holds()) return;
    // One kind may have several scenes, each at its own time in the story.
    for (const PlacedScene* one : all_scenes())
        if (one->kind == acts_as() && one->begins == Begins::on_touch && one->when.holds()) {
            if (!heroine->caught_by(*this)) return;
            rules = one;
            return begin();
        }
}
void SceneHere::animation_end() {
    if (scene.running()) rules->picture_ends(scene);
}
void SceneHere::draw(Painter& paint) const {
    if (rules && rules->figure) Instance::draw(paint);
}
void SceneHere::draw_screen(Painter& paint) const {
    if (scene.running() && rules->over_all) rules->over_all(paint, *this);
}
void call(Kind placed_scene) {
    if (auto* one = static_cast<SceneHere*>(first(placed_scene))) return one->begin();
    complain_once("there is no " + placed_scene.text());
    game.mode = Mode::free;
    heroine->posing = false;
    camera->follow("obj_char_player");
}
bool placed_scene_plays() {
    return std::ranges::any_of(all_scenes(), [](const PlacedScene* one) {
        const auto* here = static_cast<SceneHere*>(first(one->kind));
        return here && (here->scene.running() || here->due());
    });
}

static std::vector<Condition>& others() {
    static std::vector<Condition> all;
    return all;
}
TakesOver::TakesOver(std::initializer_list<Condition> when) { others().insert(others().end(), when); }
bool taken_over() { return std::ranges::any_of(others(), &Condition::holds); }
