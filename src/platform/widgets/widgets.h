#pragma once
// Everything that a window is made of.
#include "platform/widgets/arrange.h"
#include "platform/widgets/button.h"
#include "platform/widgets/draw_panel.h"
#include "platform/widgets/drop_down.h"
#include "platform/widgets/input_field.h"
#include "platform/widgets/label.h"
#include "platform/widgets/look.h"
#include "platform/widgets/scroll_view.h"
#include "platform/widgets/sprite.h"
#include "platform/widgets/touch.h"
#include "platform/widgets/tween.h"
#include "platform/widgets/ui_root.h"
