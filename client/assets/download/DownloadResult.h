#pragma once

#include <exception>
#include <string>
#include <utility>

namespace game {

// How a download, or the unpacking of one, ended: empty for well.
class DownloadResult {
public:
    static const DownloadResult Success, Canceled;
    static const DownloadResult Pending; // it has not ended yet

    std::string error; // what players read
    // Why it is no use to try again, see HopelessDownloadException. Null when it may be.
    const char* hopeless = nullptr;

    bool HasError() const { return !error.empty(); }
    const std::string& ToString() const { return error; }
    static DownloadResult Error(std::string message, const char* hopeless = nullptr) {
        return {std::move(message), hopeless};
    }
    static DownloadResult Exception(const std::exception& exception) {
        const std::string message = exception.what();
        return {message.empty() ? "Exception" : message};
    }
};

inline const DownloadResult DownloadResult::Success{};
inline const DownloadResult DownloadResult::Canceled{"Canceled"};
inline const DownloadResult DownloadResult::Pending{"Pending"};

} // namespace game
