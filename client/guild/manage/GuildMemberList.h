#pragma once

#include <functional>

#include "client/guild/manage/GuildMemberItemWidget.h"
#include "client/guild/manage/GuildMemberSort.h"

namespace game {

// A list of members or applicants, in the order that the player chooses:
//
//     list->Set(GuildMemberSort::applicantsOf(*guild), [this](GuildMemberItemWidget& row) {
//         row.onBan = [this](const Member& member) { refuse(*member); };
//     });
class GuildMemberList : public Component {
public:
    Ref<Dropdown> sortMethod;
    Ref<SmartGrid> grid; // of GuildMemberItemWidget

    // `prepare` gives a row what its buttons do.
    void Set(GuildMemberSort::Members members, std::function<void(GuildMemberItemWidget&)> prepare,
             bool canChange = true);
    const GuildMemberSort::Members& members() const { return members_; } // as they are shown
    void scrollToFirst() { grid->setPos(0); }

    void onCreate() override;
    COMPONENT

private:
    void show();

    GuildMemberSort::Members members_;
    std::function<void(GuildMemberItemWidget&)> prepare_;
    bool canChange_ = false;
};

} // namespace game
