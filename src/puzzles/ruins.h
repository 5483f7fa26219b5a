#pragma once
#include "core/condition.h"
#include "core/flags.h"

// The flags that are set when the heroine has woken all four gems of the Tavi ruins.
constexpr Few<FlagIs, 7> gems_awake{
    {flags::first_gem, 1}, {flags::first_gem + 1, 1}, {flags::first_gem + 2, 1}, {flags::first_gem + 3, 1}};
