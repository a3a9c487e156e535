#pragma once

#include <cstdint>
#include <memory>
#include <string>
#include <utility>

#include "core/containers/Maybe.h"
#include "core/json/JsonSerialize.h"
#include "engine/loop/Background.h"

namespace game {

// Brings the small files by which operators steer all clients. What they say holds at once, so no cache may
// answer. It never throws.
class LoadFromUrl {
public:
    static constexpr int32_t usualTimeout = 5000; // milliseconds

    template <class T>
    struct Result {
        T content{};       // absent or null when there is none
        std::string error; // of the last exchange; none when it brought something, whatever that was
        bool IsPageNotFoundError() const { return error.find("(404)") != std::string::npos; }
    };

    // The text, which is JSON unless notJson says otherwise. With checkZip the file's archive, which has
    // ".zip" behind its name, is asked for first.
    static Task<Result<Text>> Request(std::string url, bool notJson, bool checkZip, bool log = true,
                                      int32_t timeout = usualTimeout);
    // A record with JSON_MEMBERS.
    template <class T>
    static Task<Result<std::unique_ptr<T>>> RequestJson(std::string url, bool checkZip, bool log = true,
                                                        int32_t timeout = usualTimeout) {
        Result<Text> text = co_await Request(url, false, checkZip, log, timeout);
        Result<std::unique_ptr<T>> result{nullptr, std::move(text.error)};
        if (!text.content.empty()) {
            result.content = co_await inBackground(&read<T>, text.content.get(), std::move(url));
        }
        co_return result;
    }

    // The first file in an archive. Absent for anything else.
    static Text readZippedText(std::string archive);

private:
    template <class T>
    static std::unique_ptr<T> read(std::string text, std::string url) {
        return JsonSerialize::deserializeFromJson<T>(text, true, url);
    }
};

} // namespace game
