#pragma once

#include <cstdint>
#include <filesystem>
#include <string_view>

#include "client/assets/download/IGroupDownloader.h"

namespace game {

// Copies the pack of a group from another folder of this device.
class FileDownloaderLocal : public IGroupDownloader {
public:
    // The source may begin with "file://".
    FileDownloaderLocal(std::string_view srcPath, std::filesystem::path saveAs, int64_t fileSize);

    // Throws when the file cannot be copied.
    Task<DownloadResult> DownloadGroupFile(TaskToken taskToken) override;
    UnpackTaskCreator GetUnpackTaskCreator(const GroupUrl& groupUrl) override;

private:
    const std::filesystem::path srcPath_, saveAs_;
    const int64_t fileSize_; // in bytes
};

} // namespace game
