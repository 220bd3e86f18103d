#pragma once

// What nearly every file of the program uses.
#include "engine/Array.h"
#include "engine/Box.h"
#include "engine/Callback.h"
#include "engine/Clock.h"
#include "engine/Component.h"
#include "engine/Format.h"
#include "engine/Log.h"
#include "engine/Map.h"
#include "engine/Node.h"
#include "engine/Object.h"
#include "engine/Routine.h"
#include "engine/String.h"
