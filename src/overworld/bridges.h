#pragma once

// The forsaken trail has ground and bridges one above the other; only the walls of her own level count.
void walk_on_bridges(bool bridges);
bool on_bridges();
