#include "battle/engine/told.h"

#include <map>

#include "runtime/files.h"
#include "runtime/log.h"

static std::map<const Told*, std::function<double()>> numbers;

Told::Told(std::function<double()> number) { numbers[this] = std::move(number); }
Told::~Told() { numbers.erase(this); }
void told_frame() {
    if (!tracing()) return;
    for (const auto& [who, number] : numbers) log(files::text(number()));
}
