#pragma once

// What an element's slots lead to, in one line for screens.
#include "engine/Button.h"
#include "engine/ClipPlayer.h"
#include "engine/FadeGroup.h"
#include "engine/Image.h"
#include "engine/InputField.h"
#include "engine/Label.h"
#include "engine/LayoutGroup.h"
#include "engine/Particles.h"
#include "engine/SceneObject.h"
#include "engine/Slider.h"
#include "engine/UIElementTimer.h"
#include "engine/UIElementTouch.h"
