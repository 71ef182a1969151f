// What nearly every file of the game includes from the runtime; kept out of the sources' own include lists
// only by the compiler.
#include "runtime/clip/Clip.h"
#include "runtime/core/List.h"
#include "runtime/core/Signal.h"
#include "runtime/gpu/Sprite.h"
#include "runtime/input/PointerEvent.h"
#include "runtime/locale/Texts.h"
#include "runtime/mvc/Core.h"
#include "runtime/precompiled.h"
#include "runtime/text/TextField.h"
#include "runtime/time/Tween.h"
