/*
 * Lets the player put together a gift from the stackable items in the bag and sends it to the
 * guild. donating_ is the choice, and materials_ is worked out from it on each redraw as the bag's
 * donatable items less the chosen ones. Taps and buttons therefore change donating_ alone and call
 * Invalidate(); refreshList() does the rest. The bag itself is not changed here.
 */
#include "client/guild/donation/GuildDonateWidget.h"

#include <algorithm>

#include "client/answers/Unanswered.h"
#include "client/inventory/picking/ItemSplitWidget.h"
#include "client/ui/toasts/Hint.h"
#include "client/ui/windows/Window.h"
#include "data/items/ItemData.h"
#include "messages/guildlife/GuildFunds.h"

namespace game {

using Stacks = GuildDonateWidget::Stacks;

AUTHORED(GuildDonateWidget, ModalWindow, rows<ItemIconWidget>(inventory), rows<ItemIconWidget>(selected),
         Btn_Reset, Btn_Confirm, Btn_Close)

void GuildDonateWidget::onCreate() {
    onClick(Btn_Reset, [this] { OnReset(); });
    onClick(
        Btn_Confirm, [this] { OnConfirm(); }, "donation");
    onClick(Btn_Close, [this] { Close(); });
}
void GuildDonateWidget::Show(bool show) {
    // Each opening starts with an empty choice, whatever was left from the last one.
    if (show) donating_.clear();
    ModalWindow::Show(show);
}

// --- What is there, and what is chosen of it ---

// Adds to a stack or takes from it. An empty one is removed.
static void add(Stacks& stacks, int32_t type, int32_t num) {
    auto found = std::ranges::find_if(stacks, [&](const auto& each) { return each->type() == type; });
    // A type that is not there yet enters with 0 and is then treated like the others. insert()
    // gives back a new iterator, as the old one may no longer be valid.
    if (found == stacks.end())
        found = stacks.insert(found, std::make_shared<MaterialSchema>(Session::teamId(), type, 0));
    (*found)->num += num;
    // Taking 5 from a stack of 5 removes it. Taking 2 of a missing type inserts it and erases it
    // again, so no negative stack stays behind.
    if ((*found)->num <= 0) stacks.erase(found);
}

void GuildDonateWidget::refreshList() {
    for (const auto& each : donating_) { // some may have been used meanwhile
        // If 7 are chosen and the bag now holds 4, the choice becomes 4; with none left it becomes
        // 0 and is erased below. addDonating() does not look at the bag, so its sums get their
        // limit here too.
        each->num = std::min(each->num, mine().inventory.countMaterial(each->type()));
    }
    std::erase_if(donating_, [](const auto& each) { return each->num <= 0; });
    materials_.clear();
    for (const auto& stack : mine().inventory.stackables) {
        // Bag stacks of the same type are summed: 30 and 12 become one entry of 42. add() makes
        // stacks of its own, so the subtraction below does not touch those in the bag.
        if (stack->data() && stack->data()->canDonateToGuild()) add(materials_, stack->type(), stack->num);
    }
    // Of 42 with 10 chosen, 32 are left to choose from; with 42 chosen the entry disappears. This
    // must follow the summing, because add() drops a negative number at once.
    for (const auto& each : donating_) add(materials_, each->type(), -each->num);
}

void GuildDonateWidget::choose(const std::shared_ptr<MaterialSchema>& material) {
    // material->num is already reduced by what was chosen before, so the question offers only the
    // rest. The callback keeps the type and not the stack, since materials_ is rebuilt on each
    // redraw, and it does nothing if the widget is gone.
    ItemSplitWidget::Ask(material, material->num, material->num,
                         [self = Ref(this), type = material->type()](int32_t count) {
                             if (self) self->addDonating(type, count);
                         });
}
void GuildDonateWidget::addDonating(int32_t type, int32_t num) {
    add(donating_, type, num);
    Invalidate();
}
void GuildDonateWidget::removeDonating(int32_t type) {
    // Takes back the whole stack of this type, not a part of it.
    std::erase_if(donating_, [&](const auto& each) { return each->type() == type; });
    Invalidate();
}
void GuildDonateWidget::OnReset() {
    donating_.clear();
    Invalidate();
}

void GuildDonateWidget::DoInvalidate() {
    refreshList();
    const auto show = [](SmartGrid& grid, const Stacks& stacks, std::function<void(ItemIconWidget&)> tapped) {
        grid.SetData<ItemIconWidget>(stacks,
                                     [=](const std::shared_ptr<MaterialSchema>& stack, ItemIconWidget& icon) {
                                         icon.Set(stack, -1, true);
                                         icon.callback = tapped;
                                     });
    };
    show(*inventory, materials_, [this](ItemIconWidget& tapped) { choose(tapped.material()); });
    show(*selected, donating_, [this](ItemIconWidget& tapped) { removeDonating(tapped.material()->type()); });
    GUIHelper::SetInteractable(Btn_Confirm, !donating_.empty());
    GUIHelper::SetInteractable(Btn_Reset, !donating_.empty());
}

// --- The gift ---

void GuildDonateWidget::OnConfirm() {
    NetMsg::GuildDonate request;
    request.mat = donating_;
    const auto donated = [this](const NetMsg::GuildDonate::Result&) {
        Toast::ShowMsg(hint("guild.donated"));
        OnReset();
    };
    ask(this, request, donated, [this](const ReqError& error) {
        // After a timeout the choice is emptied, so that a second tap does not give the same
        // again. After other errors it stays and can be sent once more.
        if (error.errType == ReqError::Type::TimeOut) OnReset(); // the guild may have it
        tellsIfLost(Toast::Key("guild.unanswered"))(error);
    });
}

} // namespace game
