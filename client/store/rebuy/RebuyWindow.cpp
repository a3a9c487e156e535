/*
 * Shows one pet or vehicle as a card and swaps it for another on request. OnPostShow takes it from
 * the window's param, DoInvalidate works out price and remaining exchanges, and OnRebuy puts what
 * the reply brings in its place before OpenCard plays the move. elem_ and rebuyCount_ carry the
 * state between these steps and have to be set before InvalidateNow.
 */
#include "client/store/rebuy/RebuyWindow.h"

#include "client/ui/windows/Window.h"
#include "data/parameters/GameParameters.h"
#include "data/store/RebuyTable.h"
#include "messages/chat/Chat.h"
#include "messages/store/RebuyItem.h"
#include "records/team/pets/PetSchema.h"
#include "records/team/pets/VehicleSchema.h"

namespace game {

AUTHORED(RebuyWindow, ModalWindow, item, animationStoreResultItem, fullScreenBlockButton, Btn_Rebuy,
         Btn_Close, RebuyPrice, rebuyDesc, warning)

void RebuyWindow::onCreate() {
    onClick(Btn_Rebuy, [this] { OnRebuy(); });
    onClick(Btn_Close, [this] { Close(); });
}

// --- What it shows ---

void RebuyWindow::OnPostShow() {
    elem_ = {};
    // The pointer form of any_cast gives null for another type, so at most one of the two is
    // filled. With neither, Id() is 0 and DoInvalidate leaves the window as it is.
    if (const auto* const pet = std::any_cast<std::shared_ptr<PetSchema>>(&param)) elem_.pet = *pet;
    if (const auto* const vehicle = std::any_cast<std::shared_ptr<VehicleSchema>>(&param))
        elem_.vehicle = *vehicle;
    rebuyCount_ = 1;
    fullScreenBlockButton->ClearBlock();
    animationStoreResultItem->resultItem->anim->object()->setActive(false);
    item->Set(elem_, GradeType::URS, {});
    item->OnMoveComplete();
    item->FlipCard();
    InvalidateNow();
}

void RebuyWindow::DoInvalidate() {
    if (elem_.Id() == 0) return;
    // Closes once the team no longer has the one shown. After an exchange the new one must
    // therefore be in the team before InvalidateNow runs.
    if (!mine().findPet(elem_.Id()) && !mine().findVehicle(elem_.Id())) return void(Close());
    const auto* const table = Data::GetTable<RebuyTable>();
    // The price depends on which exchange this is, so a count without a row in the table hides
    // button and price.
    const RebuyData* const price = table ? table->Find(elem_.Type(), elem_.Grade(), rebuyCount_) : nullptr;
    const bool isOffered = price && !ContentLocks::get().isLock(ContentLockType::Rebuy, false);
    EngineHelper::setActive(Btn_Rebuy, isOffered);
    if (EngineHelper::setActive(RebuyPrice, isOffered)) {
        RebuyPrice->Set(price->rebuyPriceType, price->rebuyPrice);
        GUIHelper::SetInteractable(Btn_Rebuy,
                                   ButtonHandler::Checker(price->rebuyPriceType, price->rebuyPrice));
    }
    const int32_t most = table ? table->GetMaxRebuyCount(elem_.Type(), elem_.Grade()) : 0;
    GUIHelper::setFormat(rebuyDesc, most);
    // rebuyCount_ is the exchange to come, hence the + 1: with 3 allowed, count 1 leaves 3, count
    // 3 leaves 1 and count 4 leaves 0.
    GUIHelper::setFormat(warning, std::max(most - rebuyCount_ + 1, 0));
}

// --- The exchange ---

void RebuyWindow::OnRebuy() {
    NetMsg::RebuyItem request;
    request.type = elem_.Type();
    request.rebuySourceId = elem_.Id();
    ask(this, request, [this](const NetMsg::RebuyItem::Result& reply) {
        const auto got = reply.reward ? StoreResultElem::of(*reply.reward) : std::vector<StoreResultElem>();
        // The first pet in the reward wins; a vehicle is looked for only when there is no pet.
        auto next = std::ranges::find_if(got, [](const auto& each) { return each.pet != nullptr; });
        if (next == got.end())
            next = std::ranges::find_if(got, [](const auto& each) { return each.vehicle != nullptr; });
        if (next == got.end()) return void(Close()); // the one that it showed is gone
        elem_ = *next;
        rebuyCount_ = reply.rebuyCount;
        item->Set(elem_, GradeType::URS, {});
        OpenCard();
        InvalidateNow();
    });
}

// Lets the card fly out, turn over and come back. Nothing can be tapped meanwhile.
void RebuyWindow::OpenCard() {
    animationStoreResultItem->Init(); // the screen may have another size by now
    // Read before the card in the window is hidden, as the flying card starts from here.
    const Vector3 place = item->anim->object()->position();
    item->anim->object()->setActive(false);
    fullScreenBlockButton->SetBlock([this] { animationStoreResultItem->OnClick(); });
    // Holds its own copy of the element and not the window, so it doesn't depend on the window or
    // on a later change of elem_.
    const auto tellAll = [elem = elem_] {
        if (!elem.NeedSystemMsg(Data::LoadedTable<GameParameters>().systemMsgConfigs.defaultConfig)) return;
        NetMsg::GachaSystemMsgNotify news;
        news.itemUid = elem.Id();
        NetMsgExtension::Request(news);
    };
    animationStoreResultItem->MoveAndOpen(elem_, place, true, GradeType::S, tellAll, [self = Ref(this)] {
        if (!self) return;
        self->item->OnMoveComplete();
        self->fullScreenBlockButton->ClearBlock();
    });
}

void RebuyWindow::onDisable() {
    ModalWindow::onDisable();
    item->anim->ResetAnimation();
    // OnPostShow sets the count to 1 and only a reply changes it, so a higher one means that an
    // exchange took place.
    if (rebuyCount_ > 1) animationStoreResultItem->Clear(); // it has been on its way
    fullScreenBlockButton->ClearBlock();
}

} // namespace game
