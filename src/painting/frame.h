#pragma once

class Painter;

// Paints what one sees of the room after run_frame. It changes nothing there.
void draw_frame(Painter& painter);
