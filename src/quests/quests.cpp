#include "quests/quests.h"

#include <algorithm>

#include "core/state.h"

static constexpr Quest all[] = {
    {14, 9892, 9804},    {19, 9901, 9807},    {191, 9990, 9809},    {107, 1176, 9810},  {192, 9991, 9813},
    {193, 9992, 9814},   {184, 1176, 9815},   {185, 9943, 9816},    {194, 9993, 9818},  {195, 9881, 9820},
    {196, 9996, 9822},   {197, 9882, 9830},   {198, 9972, 9831},    {186, 9966, 9834},  {187, 9967, 9835},
    {188, 9968, 9837},   {199, 9880, 9838},   {189, 9952, 9839, 3}, {190, 9975, 9843},  {200, 9975, 9845},
    {283, 9848, 9850},   {294, 9965, 9852},   {295, 9958, 9854},    {501, 10004, 9855}, {502, 9856, 9857},
    {503, 12112, 12113}, {504, 12114, 12115},
};
std::span<const Quest> quests() { return all; }
bool is_done(const Quest& quest) { return flag(quest.flag) == quest.done; }
int quests_done() { return static_cast<int>(std::ranges::count_if(all, is_done)); }
