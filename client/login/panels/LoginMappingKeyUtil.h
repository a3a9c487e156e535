#pragma once

#include <memory>
#include <string>
#include <string_view>

#include "client/assets/text/LocalStringMgr.h"
#include "client/net/web/AccountPackets.h"
#include "client/net/web/WebPlatformClient.h"

namespace game {

// The key that brings an account from an old application into the new one.
namespace LoginMappingKeyUtil {

// The key as players read it, in groups of four, "AB12-CD34-E5", and as servers know it.
std::string ConvertToDisplay(std::string_view key);
std::string ConvertToSubmit(std::string_view key);

// Asks about the account that is signed in. The key is empty where the server shall make one.
WebPlatform::Request requestFor(std::string_view url, const std::string& mappingKey);

// The answer, or why there is none, for the player.
template <class T>
struct AsyncResult {
    std::shared_ptr<T> Result;
    std::string error;
};
template <class T>
Task<AsyncResult<T>> Request(std::string url, std::string mappingKey = {}) {
    AsyncResult<T> answer;
    try {
        answer.Result = co_await WebPlatformClient::PostFormAsync<T>(requestFor(url, mappingKey));
    } catch (const OperationCanceledException&) {
        throw;
    } catch (const std::exception& e) {
        answer.error = e.what();
    }
    if (answer.Result && answer.Result->resultCode == noResultCode) answer.Result = nullptr;
    if (!answer.Result && answer.error.empty())
        answer.error = LocalStringMgr::getString("errormsgs", "platformserver.failed");
    co_return answer;
}

// What a result code means, from the texts of that window; empty for 0.
std::string reasonOf(std::string_view category, int32_t resultCode);

} // namespace LoginMappingKeyUtil
} // namespace game
