#pragma once
#include "core/condition.h"
#include "core/flags.h"

// A condition: the heroine has called all four gems of the Tavi ruins.
constexpr Few<FlagIs, 7> gems_awake{
    {flags::first_gem, 1}, {flags::first_gem + 1, 1}, {flags::first_gem + 2, 1}, {flags::first_gem + 3, 1}};
