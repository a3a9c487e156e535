#pragma once

#include <memory>
#include <string_view>

#include "core/settings/CloudRegions.h"

namespace game {

// The kinds of files that an edition keeps in cloud storage.
namespace StoredFiles {
constexpr std::string_view frontEnd = "fe";
constexpr std::string_view assetBundles = "ab";
constexpr std::string_view photos = "photo";
constexpr std::string_view packages = "apk";
} // namespace StoredFiles

enum class Delivery { Direct, Cdn };

// The place of an edition's files of one kind in an AWS region. All names and addresses are made here.
std::shared_ptr<const AwsRegion> editionStorage(std::string_view edition, std::string_view files,
                                                std::string_view region, Delivery delivery);

} // namespace game
