#include "client/widgets/avatars/AvatarWidgetBase.h"

#include <vector>

#include "client/net/stores/AvatarManager.h"
#include "engine/loop/FrameLoop.h"
#include "engine/templates/Authored.h"
#include "records/guild/AvatarGuildSchema.h"

namespace game {

AUTHORED(AvatarWidgetBase, WidgetBase)

namespace {

// Each view that was given a character, side by side with whom it shows: there may be hundreds.
struct ActiveView {
    uint64_t teamId;
    AvatarWidgetBase* view;
};
std::vector<ActiveView>& activeAvatarWidgets() {
    static auto& all = *new std::vector<ActiveView>; // views may be the last to go
    return all;
}

} // namespace

void AvatarWidgetBase::Set(uint64_t teamId, const std::string& teamName, bool setClear, bool isSameServer) {
    if (teamId == 0) {
        reqTeamId = 0;
        return ClearAvatarInfo(false);
    }
    isSameServerAvatar = isSameServer;
    SetReqTeamId(teamId, teamName);
    if (setClear) ClearAvatarInfo(true);
    const auto completed = [this](uint64_t id, const auto& card) { OnRequestCompleted(id, card); };
    if (!AvatarManager::Get(teamId, this, completed)) {
        ClearAvatarInfo(true);
        SetTeamName(teamName);
    }
}

void AvatarWidgetBase::SetReqTeamId(uint64_t teamId, const std::string& teamName) {
    [[maybe_unused]] static const int hearing = AvatarManager::arrived.add(&OnAvatarInfo);
    reqTeamId = teamId;
    SetTeamName(teamName);
    auto& all = activeAvatarWidgets();
    if (place_ == nowhere) {
        place_ = all.size();
        all.push_back({teamId, this});
    }
    all[place_].teamId = teamId;
}

AvatarWidgetBase::~AvatarWidgetBase() {
    if (place_ == nowhere) return;
    auto& all = activeAvatarWidgets();
    all.back().view->place_ = place_;
    all[place_] = all.back();
    all.pop_back();
}

// Shows the card in all views of that character. Each call may change or destroy other views.
void AvatarWidgetBase::OnAvatarInfo(uint64_t teamId, const std::shared_ptr<AvatarGuildSchema>& card) {
    std::vector<Ref<AvatarWidgetBase>> views;
    for (const ActiveView& each : activeAvatarWidgets()) {
        if (each.teamId == teamId) views.emplace_back(each.view);
    }
    for (const auto& view : views) {
        if (view && view->reqTeamId == teamId)
            FrameLoop::guarded("showing a card", [&] { view->SetAvatarInfo(card); });
    }
}

void AvatarWidgetBase::OnRequestCompleted(uint64_t teamId, const std::shared_ptr<AvatarGuildSchema>& card) {
    if (teamId == reqTeamId) SetAvatarInfo(card); // else it shows somebody else by now
}

} // namespace game
