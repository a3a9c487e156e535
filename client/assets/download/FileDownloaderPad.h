#pragma once

#include <cstdint>
#include <string>

#include "client/assets/download/IGroupDownloader.h"

namespace game {

// Has the store deliver the pack of a group. That stays with the store.
class FileDownloaderPad : public IGroupDownloader {
public:
    // The tag is the pack's name in the store.
    FileDownloaderPad(const GroupUrl& groupUrl, std::string tag, int64_t expectedLength);

    Task<DownloadResult> DownloadGroupFile(TaskToken taskToken) override;
    UnpackTaskCreator GetUnpackTaskCreator(const GroupUrl& groupUrl) override;

private:
    Task<DownloadResult> DoDownloadGroupFile(TaskToken taskToken);

    const GroupUrl& groupUrl_;
    const std::string tag_;
    const int64_t expectedLength_; // in bytes
    int64_t downloaded_ = 0;       // bytes that were told
    // The player is asked once, whatever is downloaded.
    inline static bool ShowCellularDataConfirmation_ = true;
};

} // namespace game
