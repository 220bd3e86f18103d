#pragma once

#include "engine/Geometry.h"

// A colour and a grey of this brightness in one: the shades that a team's colour has on a panel.
Color Tint(Color base, float brightness, float purity = 5);
