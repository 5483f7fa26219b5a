#include "battle/engine/enemy.h"

static const Bestiary creatures{
    {.id = 1,
     .name = {"Hyperbee", "Hyperbee-EX", "Hyperbee-ZX"},
     .type = {"obj_bm_hyperbee", "obj_bm_hyperbee_ex", "obj_bm_hyperbee_zx"},
     .hp = {85, 90, 95},
     .exp = {35, 52, 70},
     .attacks = "tackle, tackle, hyperdash, hyperdash"},
};
