/*
 * Derives a bucket's record from the edition and the kind of files: "holly" and "fe" give the
 * bucket "vexa-holly-fe".
 */
#include "core/settings/EditionStorage.h"

#include "core/text/Format.h"

namespace game {

std::shared_ptr<const AwsRegion> editionStorage(std::string_view edition, std::string_view files,
                                                std::string_view region, Delivery delivery) {
    auto storage = std::make_shared<AwsRegion>();
    storage->bucketName = format("vexa-{0}-{1}", edition, files);
    storage->region = region;
    // For Direct the base address stays absent, which makes AwsRegion::GetUrl address the bucket
    // itself.
    if (delivery == Delivery::Cdn) {
        storage->cdnBaseUrl = format("https://{0}-{1}.vexa.example", edition, files);
        storage->refreshMethod = AwsRegion::FERefreshMethod::Invalidate;
    }
    return storage;
}

} // namespace game
