/*
 * Checks whether the player may propose or adopt before anything is opened or sent. A refusal
 * shows a toast and yields false. True means only that the next step was begun: the ring window
 * for a proposal, a yes-or-no question for an adoption.
 */
#include "client/social/family/FamilyOffers.h"

#include "client/net/stores/FamilyList.h"
#include "client/social/family/ProposeRequestWindow.h"
#include "client/ui/toasts/Hint.h"
#include "client/ui/windows/Window.h"
#include "core/log/Logger.h"
#include "messages/family/FamilyAdoptions.h"

namespace game {

// Returns false in every case, so that a caller can tell the player and give up in one statement.
static bool refuse(const char* why, const char* logged) {
    Logger::Debug(logged);
    Toast::ShowMsg(hint(Toast::Key("errormsgs", why)));
    return false;
}

bool FamilyOffers::propose(uint64_t teamId, const Text& name) {
    const FamilyList& family = *Session::instance()->familyList;
    // Comes first, so a relative is refused as such, whether the player is married or not.
    if (family.IsFamily(teamId)) return refuse("family.related", "Already family");
    if (family.isMarried(Session::teamId())) return refuse("family.married", "My Character married");
    if (auto* const window = WindowManager::open<ProposeRequestWindow>()) window->Set(teamId, name);
    return true;
}

bool FamilyOffers::adopt(uint64_t teamId, const Text& name) {
    const FamilyList& family = *Session::instance()->familyList;
    if (family.IsFamily(teamId)) return refuse("family.related", "Already family");
    if (!family.isMarried(Session::teamId())) return refuse("family.notmarried", "Not married");
    if (family.IsAdoptCountMax()) return refuse("family.full", "Exceed adopt count");
    // Runs after adopt has returned, so it holds its own copy of the id. Any answer but Yes sends
    // nothing.
    const auto answered = [teamId](MessageWindowResultType answer) {
        if (answer != MessageWindowResultType::Yes) return;
        NetMsg::FamilyAdoptRequestToSpouse request;
        request.targetId = teamId;
        // There is no window of its own here to ask from, so the request is tied to the window
        // manager.
        ask(WindowManager::instance(), request, [](const NetMsg::FamilyRequestResult&) {
            Logger::Debug("FamilyListProposeRequest.Result adopt");
            Toast::ShowMsg(textOf("chatwindow", "status.adopt.spouse.waiting"));
        });
    };
    MessageWindow::ShowYesNo("adopt.try", answered, {name});
    return true;
}

} // namespace game
