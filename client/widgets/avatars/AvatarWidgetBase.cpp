#include "client/widgets/avatars/AvatarWidgetBase.h"

#include "client/net/stores/AvatarManager.h"
#include "engine/templates/Authored.h"
#include "records/guild/AvatarGuildSchema.h"

namespace game {

AUTHORED(AvatarWidgetBase, WidgetBase)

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
    reqTeamId = teamId;
    SetTeamName(teamName);
    if (std::exchange(isActiveAvatar_, true)) return;
    listen(AvatarManager::arrived, [this](uint64_t id, const std::shared_ptr<AvatarGuildSchema>& card) {
        if (id == reqTeamId) SetAvatarInfo(card);
    });
}

void AvatarWidgetBase::OnRequestCompleted(uint64_t teamId, const std::shared_ptr<AvatarGuildSchema>& card) {
    if (teamId != reqTeamId) return; // it shows somebody else by now
    card ? SetAvatarInfo(card) : ClearAvatarInfo(false);
}

} // namespace game
