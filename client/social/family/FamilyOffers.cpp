#include "client/social/family/FamilyOffers.h"

#include "client/net/stores/FamilyList.h"
#include "client/social/family/ProposeRequestWindow.h"
#include "client/ui/toasts/Hint.h"
#include "client/ui/windows/Window.h"
#include "messages/family/FamilyAdoptions.h"

namespace game {

void FamilyOffers::propose(uint64_t teamId, const Text& name) {
    const FamilyList& family = *Session::instance()->familyList;
    if (family.IsFamily(teamId)) return Toast::ShowMsg(hint(Toast::Key("errormsgs", "family.related")));
    if (family.isMarried(Session::teamId()))
        return Toast::ShowMsg(hint(Toast::Key("errormsgs", "family.married")));
    if (auto* const window = WindowManager::open<ProposeRequestWindow>()) window->Set(teamId, name);
}

void FamilyOffers::adopt(uint64_t teamId, const Text& name) {
    const FamilyList& family = *Session::instance()->familyList;
    if (family.IsFamily(teamId)) return Toast::ShowMsg(hint(Toast::Key("errormsgs", "family.related")));
    if (family.IsAdoptCountMax()) return Toast::ShowMsg(hint(Toast::Key("errormsgs", "family.full")));
    const auto answered = [teamId](MessageWindowResultType answer) {
        if (answer != MessageWindowResultType::Yes) return;
        NetMsg::FamilyAdoptRequestToSpouse request;
        request.targetId = teamId;
        ask(nullptr, request);
    };
    MessageWindow::ShowYesNo("adopt.try", answered, {name});
}

} // namespace game
