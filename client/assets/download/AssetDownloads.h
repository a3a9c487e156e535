#pragma once

#include <cstdint>

#include "client/app/modules/TaskToken.h"
#include "client/assets/download/IDownloadStatusHandler.h"
#include "client/net/ReceiverList.h"
#include "core/assets/AssetGroupDefinition.h"
#include "engine/device/Kit.h"
#include "engine/loop/Task.h"
#include "engine/objects/Ref.h"

namespace game {

// Brings the game's assets to this device. Without it they are all here.
class AssetDownloads : public Kit<AssetDownloads> {
public:
    // What is missing for that option, in bytes.
    virtual Task<int64_t> CalcDownloadSize(AssetDownloadOption) { co_return 0; }
    // Ends once all of it is here: what fails is tried again.
    virtual Routine DownloadAssetBundles(AssetDownloadOption, TaskToken) { co_return; }

    // Each hears of all downloads until it leaves or is destroyed.
    virtual void AddHandler(IDownloadStatusHandler* handler) {
        RemoveHandler(handler);
        handlers.add(handler);
    }
    virtual void RemoveHandler(IDownloadStatusHandler* handler) {
        handlers.remove([handler](const IDownloadStatusHandler& each) { return &each == handler; });
    }

protected:
    ReceiverList<Ref<IDownloadStatusHandler>> handlers;
};

} // namespace game
