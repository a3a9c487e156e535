/*
 * Shows one collection, opens the imprint panel for its places and asks the server to complete it.
 * Set chooses the collection, and DoInvalidate draws everything from data_ and the character's
 * current state. OnComplete sends the request; on success isObtaining_ is set and the obtaining
 * routine runs, and meanwhile Set only parks the newest collection in next_. endObtaining clears
 * the flag and then shows what was parked, so it has to run however the routine ends.
 */
#include "client/collections/sets/CollectionDetailWidget.h"

#include <numeric>

#include "client/collections/CollectionDescTool.h"
#include "client/collections/sets/CollectionImprintWidget.h"
#include "client/collections/sets/CollectionListItem.h"
#include "client/collections/sets/CollectionMaterialWidget.h"
#include "client/collections/sets/CollectionWindow.h"
#include "client/ui/windows/Window.h"
#include "client/widgets/AbilityElementWidget.h"
#include "data/collections/CollectionTable.h"
#include "messages/achievements/Collections.h"

namespace game {

AUTHORED(CollectionDetailWidget, WidgetBase, Btn_Complete, rows<CollectionMaterialWidget>(matGrid),
         rows<AbilityElementWidget>(abilityGrid), tmp_title, tmp_price, optional(period),
         optional(remainTime), imprintWidget)

void CollectionDetailWidget::onCreate() {
    onClick(Btn_Complete, [this] { OnComplete(); });
    if (!Session::IsManager()) return;
    onClick(tmp_title, [this] {
        if (data_ && testClick_.click()) CollectionWindow::CheatToggle({data_->id});
    });
}
// A panel that is enabled again starts free: a flag left from before would make Set park
// everything.
void CollectionDetailWidget::onEnable() {
    isObtaining_ = false;
    next_ = nullptr;
}

void CollectionDetailWidget::Set(const CollectionData* data) {
    if (!data) return DoInvalidate(); // the last one stays, which may be complete by now
    // Only the last call counts: if B and then C are chosen while A is celebrated, next_ is C and
    // B is skipped.
    if (isObtaining_) {
        next_ = data;
        return;
    }
    if (data != data_) {
        Asker::turnAway(*this);
        if (imprintWidget->isActive()) imprintWidget->Close(); // it gives things to the one before
    }
    data_ = data;
    DoInvalidate();
}

// --- What it shows ---

bool CollectionDetailWidget::allImprinted() const {
    for (int32_t i = 0; i < std::ssize(data_->materials); ++i) {
        if (mine().getCollectionImprinted(*data_, i) < data_->materials[i].count) return false;
    }
    // A collection without places passes the loop untouched, so it is refused here; otherwise it
    // would count as full.
    return !data_->materials.empty();
}

void CollectionDetailWidget::offerCompletion() {
    if (mine().isCollectionCompleted(data_->id))
        return GUIHelper::SetInteractable(Btn_Complete, false, Toast::Key("completecollection.already"));
    GUIHelper::SetInteractable(Btn_Complete, need(allImprinted(), "completecollection.notallimprinted"),
                               needGold(data_->collectCost));
}

void CollectionDetailWidget::DoInvalidate() {
    if (!data_ || !Session::getTeamInfo()) return;
    offerCompletion();
    GUIHelper::setInt(tmp_price, data_->collectCost, true);
    GUIHelper::setText(tmp_title, CollectionDescTool::BuildName(data_->id));
    abilityGrid->SetData<AbilityElementWidget>(
        data_->buffs, [race = RaceType(mine().team.raceType)](const auto& buff, AbilityElementWidget& line) {
            line.Set(race, buff.abilityType, buff.amount);
        });
    std::vector<int32_t> places(data_->materials.size());
    std::iota(places.begin(), places.end(), 0);
    matGrid->SetData<CollectionMaterialWidget>(
        places, [this](const int32_t place, CollectionMaterialWidget& widget) {
            widget.Set(*data_, place,
                       [this](const CollectionData& data, int32_t matIdx) { OnImprint(data, matIdx); });
            widget.InvalidateNow();
        });
    CollectionListItem::InvalidatePeriod(period, remainTime, *data_);
    if (imprintWidget->isActive()) imprintWidget->Invalidate();
}

// --- What the player does ---

void CollectionDetailWidget::OnImprint(const CollectionData& data, int32_t matIdx) {
    const CollectionMaterial* const mat = data.getMaterial(matIdx);
    // An index without a material gets the same message as a full place, so the imprint panel
    // opens only with something missing.
    if (!mat || mine().getCollectionImprinted(data, matIdx) >= mat->count)
        return Toast::ShowMsg(Toast::Key("collection.alreadyimprinted"));
    imprintWidget->Set(data, matIdx);
    imprintWidget->Show(true);
}

void CollectionDetailWidget::OnComplete() {
    if (!data_ || ContentLocks::get().isLock(ContentLockType::Collection, true)) return;
    DoComplete(this, *data_, [this](bool success) -> GlobalRoutine {
        if (!success) return {};
        isObtaining_ = true;
        // Runs in any case, even if the animation never begins because the window is hidden by now.
        const std::shared_ptr<void> atEnd(nullptr, [self = Ref(this)](void*) {
            // The deleter runs when the last copy of atEnd goes, even though the pointer is null;
            // the copy in the routine delays that until the routine ends or is destroyed.
            if (self) self->endObtaining();
        });
        DoInvalidate();
        return GlobalRoutine::Get(this, obtaining(atEnd));
    });
}

void CollectionDetailWidget::DoComplete(Component* who, const CollectionData& data, OnCompleted onCompleted) {
    NetMsg::CollectionComplete request;
    request.collectionId = data.id;
    ask(
        who, request, [onCompleted](const NetMsg::CollectionComplete::Result&) { return onCompleted(true); },
        [onCompleted](const ReqError&) { onCompleted(false); });
}

Routine CollectionDetailWidget::obtaining(std::shared_ptr<void>) {
    // Four active cells take 4 x 0.3 s plus 1 s, so the message appears after 2.2 s. Cells that
    // the grid keeps inactive cost no time.
    for (SceneObject* const cell : matGrid->Objs()) {
        if (!cell->activeSelf()) continue;
        cell->get<CollectionMaterialWidget>()->doObtain();
        co_await seconds(0.3f);
    }
    co_await seconds(1);
    Toast::ShowMsg(Toast::Key("collection.obtainsuccess"));
}

void CollectionDetailWidget::endObtaining() {
    isObtaining_ = false;
    // The flag is cleared first, or Set would park the collection again. With nothing parked Set
    // gets null and just redraws the current one.
    Set(std::exchange(next_, nullptr));
}

} // namespace game
