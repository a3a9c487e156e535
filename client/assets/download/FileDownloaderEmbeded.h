#pragma once

#include "client/assets/download/IGroupDownloader.h"

namespace game {

// The pack of a group came with the program: there is nothing to fetch, and it stays.
class FileDownloaderEmbeded : public IGroupDownloader {
public:
    Task<DownloadResult> DownloadGroupFile(TaskToken taskToken) override;
    UnpackTaskCreator GetUnpackTaskCreator(const GroupUrl& groupUrl) override;
};

} // namespace game
