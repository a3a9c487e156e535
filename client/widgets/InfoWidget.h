#pragma once

#include <memory>

#include "client/widgets/CharacterDescWidget.h"
#include "engine/ui/ScrollView.h"

namespace game {

// The description of a character, of any length.
class InfoWidget : public WidgetBase {
public:
    Ref<CharacterDescWidget> desc;
    Ref<ScrollView> scroll;

    // With resetScroll from its beginning.
    void Set(std::shared_ptr<MonsterInfo> info, bool resetScroll);
    void DoInvalidate() override { desc->DoInvalidate(); }
    COMPONENT
};

} // namespace game
