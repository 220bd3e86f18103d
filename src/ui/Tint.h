#pragma once

#include "engine/Geometry.h"

// Mixes a colour with a grey of this brightness: `purity` parts of the colour to one of the grey. So a team's colour gets several
// shades on a panel.
Color Tint(Color base, float brightness, float purity = 5);
