#pragma once

#include <cstdint>
#include <string>

#include "client/widgets/popups/TimedPopUp.h"
#include "engine/ui/Label.h"

namespace game {

// Where the hero is now.
class EnterFieldPopUp : public TimedPopUp {
public:
    Ref<Label> tmp_fieldName;

    void Show(const std::string& fieldId); // once for all fields of a map, until he sees another one
    void ShowDungeonAreaEnter(int32_t area);
    void ShowDungeonAreaClear(int32_t area);
    COMPONENT

private:
    void show(std::string name);

    inline static std::string lastMap;
};

} // namespace game
