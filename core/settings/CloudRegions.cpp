/*
 * Builds the address of a stored object: from the base address when the record has one, otherwise
 * from the storage service's own host and the bucket name.
 */
#include "core/settings/CloudRegions.h"

#include "core/text/Format.h"

namespace game {

std::string AwsRegion::GetUrl(std::string_view key) const {
    // Tests presence, not length: with an empty base the key "a.txt" becomes "/a.txt".
    if (cdnBaseUrl.present()) return format("{0}/{1}", cdnBaseUrl, key);
    return format("https://{0}.s3.{1}.amazonaws.com/{2}", bucketName, region, key);
}

std::string AliCloudRegion::GetUrl(std::string_view key) const {
    if (!cdnBaseUrl.empty()) return format("{0}/{1}", cdnBaseUrl, key);
    return format("https://{0}.{1}/{2}", bucketName, EndPoint, key);
}

std::string GoogleStorageRegion::GetUrl(std::string_view path) const {
    if (!urlMapBaseUrl.empty()) return format("{0}/{1}", urlMapBaseUrl, path);
    return format("https://storage.googleapis.com/{0}/{1}", bucketName, path);
}

} // namespace game
