#pragma once

#include "core/containers/Maybe.h"
#include "core/generic/Enum.h"
#include "core/settings/ICloudStorageSetting.h"

namespace game {

// Base addresses have no slash at their end. Where one is set, objects are fetched from there and not from
// the storage service itself.

class AwsRegion : public ICloudStorageSetting {
public:
    // How the delivery network learns of changed files.
    GAME_NESTED_ENUM(FERefreshMethod, None, Invalidate)

    std::string region; // such as "ap-northeast-2"
    Text cdnBaseUrl;    // an empty one counts as set
    Text distibutionId; // of the delivery network
    FERefreshMethod refreshMethod = FERefreshMethod::None;

    std::string_view type() const override { return "aws"; }
    std::string GetUrl(std::string_view key) const override;
};

class AliCloudRegion : public ICloudStorageSetting {
public:
    GAME_NESTED_ENUM(FERefreshMethod, None, Invalidate)

    std::string cdnBaseUrl;
    std::string distibutionId;
    FERefreshMethod refreshMethod = FERefreshMethod::None;
    std::string EndPoint; // the host of the bucket's region

    std::string_view type() const override { return "ali"; }
    std::string GetUrl(std::string_view key) const override;
};

class GoogleStorageRegion : public ICloudStorageSetting {
public:
    std::string credentialPath = "GoogleAuth/holly.json"; // the service account's file
    std::string projectId = "vexa-holly";
    std::string urlMapName; // of the load balancer before the bucket
    std::string urlMapBaseUrl;

    std::string_view type() const override { return "gs"; }
    std::string GetUrl(std::string_view path) const override;
};

} // namespace game
