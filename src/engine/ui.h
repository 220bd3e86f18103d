#pragma once

// What a view is written with.
#include "engine/T.h"
#include "engine/engine.h"
#include "engine/ui/Element.h"
#include "engine/ui/Graphic.h"
#include "engine/ui/Inputs.h"
#include "engine/ui/Label.h"
#include "engine/ui/ListView.h"
#include "engine/ui/Selectable.h"
#include "engine/ui/Template.h"
