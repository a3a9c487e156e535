/*
 * Sorts the given members by the chosen method and fills the grid with them. The members and the
 * row callback are kept, so a new sort method can rebuild the rows without new data.
 */
#include "client/guild/manage/GuildMemberList.h"

#include "client/ui/windows/Window.h"

namespace game {

AUTHORED(GuildMemberList, Component, sortMethod, rows<GuildMemberItemWidget>(grid))

void GuildMemberList::onCreate() {
    GuildMemberSort::fillDropdown(*sortMethod);
    sortMethod->changed.add([this](int32_t) { show(); });
}

void GuildMemberList::Set(GuildMemberSort::Members members,
                          std::function<void(GuildMemberItemWidget&)> prepare, bool canChange) {
    members_ = std::move(members);
    prepare_ = std::move(prepare);
    canChange_ = canChange;
    show();
}

void GuildMemberList::show() {
    // Sorts members_ itself, so that members() matches the rows on screen.
    GuildMemberSort::sort(members_, sortMethod->value());
    const auto fill = [this](const GuildMemberItemWidget::Member& member, GuildMemberItemWidget& row) {
        if (prepare_) prepare_(row);
        row.Set(member, canChange_);
    };
    grid->SetData<GuildMemberItemWidget>(members_, fill);
}

} // namespace game
