#include "battle/engine/prompt.h"

#include "battle/engine/battle.h"

OpenPrompt::OpenPrompt(Prompt& prompt) : prompt_(prompt) {
    battle.turn.prompt = &prompt;
    input.rest_stick();
}
OpenPrompt::~OpenPrompt() {
    if (battle.turn.prompt == &prompt_) battle.turn.prompt = nullptr;
}
