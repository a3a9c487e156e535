#pragma once

#include "client/app/modules/ModuleBase.h"

namespace game {

namespace NetMsg {
class TablePatchNotify;
}

// Loads the data tables when the client starts, from the pack of the running edition. They stay when the
// module goes.
class DataModule : public ModuleBase<DataModule> {
public:
    Routine DoInit(TaskToken) override;
    void DoRelease() override {}

    // Waits until the pack is on the device. In the background it takes a part of each frame, else all tables
    // load at once. Tables that are those of the pack stay. False when one cannot be read.
    static Task<bool> loadDataFromAssetBundle(bool backgroundLoading);
    // For developers: from the source files. A server that compares data takes no client with these.
    static void loadDataFromCSV();

private:
    void onTablePatch(const NetMsg::TablePatchNotify& news); // new rows, from the server
};

} // namespace game
