#pragma once

#include <string>
#include <string_view>

#include "engine/assets/Asset.h"
#include "engine/templates/Authored.h"

namespace game {

// Settings, an effect or other data that designers write, in the form of a template. What the file does not
// name keeps its default:
//
//     class FogSettings : public DataAsset { // FogSettings.h
//     public:
//         float density = 0.5f;
//         void authored(Authored& fields) override;
//     };
//
//     AUTHORED_RECORD(FogSettings, density) // FogSettings.cpp
class DataAsset : public Asset {
public:
    static constexpr std::string_view extensions[] = {"txt"};
    static std::string read(const AssetFile& file) { return {file.bytes.begin(), file.bytes.end()}; }

    virtual void authored(Authored& fields) = 0;
    // Sets the fields that the text names. Throws FormatException with the line of the fault.
    void set(const std::string& text);
};

} // namespace game
