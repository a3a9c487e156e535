#pragma once

#include <cstdint>
#include <filesystem>
#include <string>

#include "client/assets/download/IGroupDownloader.h"

namespace game {

class AssetUrl;
class WebDownload;
struct WebReply;

// Fetches a whole file from the content server: a group pack, or also a single bundle.
class FileDownloaderWeb : public IGroupDownloader {
public:
    // An address without "https://" or "file:" gets the first one.
    FileDownloaderWeb(const AssetUrl& assetUrl, std::string url, std::filesystem::path saveAs,
                      int64_t expectedLength);

    Task<DownloadResult> DownloadGroupFile(TaskToken taskToken) override;
    UnpackTaskCreator GetUnpackTaskCreator(const GroupUrl& groupUrl) override;

    // A failure takes back the bytes that it had told.
    Task<DownloadResult> DownloadFile(TaskToken taskToken);

private:
    Task<DownloadResult> DoDownloadWhole(TaskToken taskToken);
    Task<DownloadResult> follow(const WebDownload* request, TaskToken taskToken);
    // A data status that does not tell a size has 1 there.
    bool isLengthKnown() const { return expectedLength_ > 1; }
    float fractionOf(const WebDownload& request) const;
    const char* whyHopeless(const WebReply& reply) const;

    const AssetUrl& assetUrl_;
    const std::string url_;
    const std::filesystem::path saveAs_;
    const int64_t expectedLength_; // in bytes; a longer file is none
    int64_t downloaded_ = 0;       // bytes that were told
};

} // namespace game
