#pragma once

#include <functional>

#include "client/app/modules/TaskToken.h"
#include "client/assets/download/DownloadProgressEventArgs.h"
#include "client/assets/download/DownloadResult.h"
#include "core/generic/Event.h"
#include "engine/loop/Task.h"

namespace game {

class GroupUrl;

// Brings the pack of one group to this device, from one kind of source. It serves once, and what it still
// does ends with it.
class IGroupDownloader {
public:
    using UnpackTaskCreator = std::function<Task<DownloadResult>(TaskToken)>;

    virtual ~IGroupDownloader() = default;

    Event<const DownloadProgressEventArgs&> DownloadProgressChanged;

    virtual Task<DownloadResult> DownloadGroupFile(TaskToken taskToken) = 0;
    // What then turns the pack into bundle files; it needs the downloader no longer. None when there is no
    // pack. Throws for one that is damaged.
    virtual UnpackTaskCreator GetUnpackTaskCreator(const GroupUrl& groupUrl) = 0;
};

} // namespace game
