#pragma once

#include "client/widgets/CharacterDescWidget.h"

namespace game {

// All about a character, in a panel that scrolls.
class InfoWidget : public WidgetBase {
public:
    Ref<CharacterDescWidget> desc;
    Ref<ScrollView> scroll;

    void Set(std::shared_ptr<MonsterInfo> info, const GuildJoinStateSchema* guild, bool resetScroll);
    void Set(Monster& unit, const GuildJoinStateSchema* guild, bool resetScroll);

    void DoInvalidate() override { desc->DoInvalidate(); }
    COMPONENT

private:
    void begin();
};

} // namespace game
