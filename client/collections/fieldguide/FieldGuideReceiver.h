#pragma once

#include "client/app/modules/ModuleBase.h"
#include "client/collections/fieldguide/FieldGuideWindow.h"
#include "client/net/Network.h"

namespace game {

// Counts what the server says that the character has defeated or found, also while the window is closed, and
// begins anew with each week.
class FieldGuideWindow::GlobalNetReceiver : public ModuleBase<FieldGuideWindow::GlobalNetReceiver>,
                                            public Network::IReceiveFilter {
public:
    Routine DoInit(TaskToken taskToken) override;
    void DoRelease() override {}
    void OnMsg(const NetMsgResult& message) override;

private:
    static void seasonChanged(int32_t phase);
};

} // namespace game
