#pragma once

void reset_to_title();
