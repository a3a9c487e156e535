#pragma once

// What the header of a window names: its parts.
#include "client/ui/lists/SmartGrid.h"
#include "client/ui/sliders/OptionSlider.h"
#include "client/ui/tabs/TabMenuGroup.h"
#include "client/ui/windows/ModalWindow.h"
#include "engine/ui/Button.h"
#include "engine/ui/Dropdown.h"
#include "engine/ui/Graphic.h"
#include "engine/ui/Label.h"
#include "engine/ui/Slider.h"
#include "engine/ui/TextInput.h"
#include "engine/ui/Toggle.h"
