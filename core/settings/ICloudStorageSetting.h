#pragma once

#include <string>
#include <string_view>

namespace game {

// A place in cloud storage where an edition keeps files.
class ICloudStorageSetting {
public:
    std::string bucketName;

    virtual ~ICloudStorageSetting() = default;

    // The service's tag: "aws", "ali" or "gs".
    virtual std::string_view type() const = 0;
    // The address of an object. Its key is appended as it is: nothing in it is escaped.
    virtual std::string GetUrl(std::string_view path) const = 0;
};

} // namespace game
