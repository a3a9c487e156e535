/*
 * Shows one place of the family tree: its holder's avatar and name, and the buffs that it gives.
 * The place's id leads both to the member, through the player's relations, and to the row of
 * FamilyTable. Set stores the callback, fills in the buffs and then has DoInvalidate show the
 * holder. A tap travels from the inner icon's callback to the one given to Set.
 */
#include "client/social/family/FamilyTreeIcon.h"

#include "client/net/stores/AvatarManager.h"
#include "client/net/stores/FamilyList.h"
#include "client/texts/MonsterDescTool.h"
#include "client/ui/windows/Window.h"
#include "client/widgets/avatars/AvatarWidget.h"
#include "core/log/Logger.h"
#include "data/social/FamilyTable.h"
#include "records/guild/AvatarGuildSchema.h"

namespace game {

AUTHORED(FamilyIconWidget, Component, tmp_name)
AUTHORED(FamilyTreeIcon, WidgetBase, id, icon, avatar, selected, buffTextValue)

void FamilyIconWidget::onCreate() {
    onClick(object(), [this] {
        // Looked up at the tap, so a callback set or replaced after creation is the one that runs.
        if (callback) callback();
    });
}
void FamilyIconWidget::Set(const std::string& name) {
    tmp_name->setText(name.empty() ? textOf("family", "unregistered") : name);
}

void FamilyTreeIcon::onCreate() {
    // Wired once. It reads the stored callback at each tap, so Set may replace that one freely.
    icon->callback = [this] {
        if (onSelectedCallback_) onSelectedCallback_(*this);
    };
}

// --- Who has the place ---

using Member = std::shared_ptr<NetMsg::FamilyMemberInfo>;

Member FamilyTreeIcon::GetFamilyMemberInfo() const {
    const FamilyList& family = *Session::instance()->familyList;
    const uint64_t own = Session::teamId();
    const auto find = [&](FamilyRelationType relation, RelationType first) {
        // The place within a relation is the distance from its first id. Child1 is 107 and Child2
        // 108, so Child2 gives place 1, while Father and Sibling1 give 0. The ids of one relation
        // must therefore stay consecutive.
        const int32_t place = static_cast<int32_t>(id) - static_cast<int32_t>(first);
        return family.FindMemberByRelation(relation, place, own);
    };
    using enum RelationType;
    switch (id) {
        case Father:
        case Mother:
            return find(FamilyRelationType::PARENT, Father);
        case Me:
            return family.FindMember(own);
        case Spouse:
            return find(FamilyRelationType::SPOUSE, Spouse);
        case Sibling1:
        case Sibling2:
            return find(FamilyRelationType::SIBLING, Sibling1);
        case Child1:
        case Child2:
        case Child3:
            return find(FamilyRelationType::CHILD, Child1);
        // A ring is no person, so it ends with null.
        case Ring:
            break;
    }
    return nullptr;
}

uint64_t FamilyTreeIcon::shownId() const {
    // Answered without the family list, so the player sees himself even when he has no family and
    // the lookup would find nobody.
    if (id == RelationType::Me) return Session::teamId();
    const Member member = GetFamilyMemberInfo();
    return member ? member->memberId : 0;
}

// --- What is seen ---

std::string FamilyTreeIcon::BuildFamilyBufText(const FamilyData* family) {
    std::string lines;
    if (family) {
        for (const SkillBuffUnit& buff : family->buffs) {
            lines += MonsterDescTool::BuildBufText(Session::raceType(), buff) + "\n";
        }
    }
    return lines.empty() ? "---" : lines;
}

void FamilyTreeIcon::Set(std::function<void(FamilyTreeIcon&)> onSelectedCallback) {
    onSelectedCallback_ = std::move(onSelectedCallback);
    const FamilyData* const row = Data::LoadedTable<FamilyTable>().Get(static_cast<int32_t>(id));
    // An id without a row leaves the icon as it was, though the new callback is already stored.
    if (!row) {
        return Logger::Error(format("FamilyTreeIcon Id:[{0}] is invalid", static_cast<int32_t>(id)));
    }
    // A place that nobody has gives no buffs: the null row turns into "---".
    buffTextValue->setText(BuildFamilyBufText(GetFamilyMemberInfo() ? row : nullptr));
    DoInvalidate();
}

void FamilyTreeIcon::SetSelected(bool on) {
    selected->setActive(on);
}

// By the time a card comes, somebody else may have the place, or nobody.
void FamilyTreeIcon::DoInvalidate() {
    const uint64_t shown = shownId();
    // Clears the former holder's name, so the text for an unregistered place stands there until a
    // card has come.
    icon->Set("");
    avatar->object()->setActive(shown != 0);
    if (shown == 0) return;
    avatar->Set(shown);
    AvatarManager::Get(shown, this, [this](uint64_t teamId, const AvatarManager::Card& card) {
        // Asks again who has the place now instead of comparing with the id from the time of the
        // request.
        if (card && teamId == shownId()) icon->Set(card->teamName.get());
    });
}

} // namespace game
