#pragma once

#include <functional>
#include <mutex>

#include "client/app/modules/ModuleManager.h"
#include "client/app/status/VersionCheckModule.h"
#include "client/assets/bundles/AssetBundleModule.h"
#include "client/assets/bundles/AssetBundleUtil.h"
#include "core/tools/FileUtil.h"
#include "tests/support/SampleData.h"
#include "tests/support/TestEngine.h"
#include "tests/support/web/TestWebServer.h"
#include "tools/AssetBundles/ContentMaker.h"

namespace game {

// A content server with bundles, group packs and the data status that lists them:
//
//     content.add("icon/coin/gold.txt", "gold"); // of the bundle icon_coin
//     content.publish();
class TestContent {
public:
    using Request = TestWebServer::Request;
    using Reply = TestWebServer::Reply;

    ~TestContent() {
        AssetBundleUtil::StaticInit();
        VersionCheckModule::statusFile.clear();
    }

    // An asset by its path, or a data file: "customassetbundles/table/Items.csv" is in the bundle cab_table.
    void add(const std::string& path, const std::string& text) { sources_.write(path, text); }

    void addFolder(const std::string& path, const std::filesystem::path& from) {
        FileUtil::CopyDirectory(from.string(), (sources_.path / path).string());
    }

    // A text that is no shorter when it is compressed.
    static std::string noise(std::size_t size, uint32_t seed) {
        std::string text(size, 0);
        for (char& each : text) each = static_cast<char>((seed = seed * 1664525 + 1013904223) >> 24);
        return text;
    }

    // Makes everything anew, and tells the client as the version check does.
    void publish(int32_t dataVersion = 1) {
        const std::lock_guard lock(lock_);
        ContentMaker maker(made_.path, server_.address());
        maker.addAssets(sources_.path);
        AssetBundleUtil::Init(std::make_unique<DataStatus>(maker.make(dataVersion)));
    }

    // Starts what the client downloads by. False when that fails.
    static bool connect() {
        VersionCheckModule::statusFile = sampleDataDir() / "ServerStatus.json";
        auto* const starter = SceneObject::create("starter")->add<Component>();
        starter->start(ModuleManager::AddModule<VersionCheckModule>());
        starter->start(ModuleManager::AddModule<AssetBundleModule>());
        return TestEngine::soon([] { return AssetBundleModule::Instance->Initialized(); });
    }

    // Replies differently from now on: it is called on the server's thread with what would be said.
    void change(std::function<void(const Request&, Reply&)> change) {
        const std::lock_guard lock(lock_);
        change_ = std::move(change);
    }
    // The names of the bundles and groups that were asked for, in order: "icon_coin icon ".
    std::string asked() const {
        std::string names;
        for (const Request& request : server_.requests()) {
            const std::string file = std::filesystem::path(request.path).filename();
            names += file.substr(0, file.rfind('_')) + " ";
        }
        return names;
    }

    // What the server has there.
    std::filesystem::path fileOf(const AssetUrl& url) const {
        return made_.path / url.url.substr(server_.address().size() + 1);
    }

    static AssetUrl& asset(const std::string& name) { return *AssetBundleUtil::AssetUrls().find(name); }
    static GroupUrl& group(const std::string& name) { return *AssetBundleUtil::GroupUrls().find(name); }

private:
    Reply answer(const Request& request) {
        const std::lock_guard lock(lock_);
        Reply reply{.status = 404};
        const std::filesystem::path file = made_.path / request.path.substr(1);
        if (exists(file)) reply = {FileUtil::readText(file)};
        if (change_) change_(request, reply);
        return reply;
    }

    std::mutex lock_;
    std::function<void(const Request&, Reply&)> change_;
    const TempFolder sources_, made_;
    TestWebServer server_{[this](const Request& request) { return answer(request); }};
};

} // namespace game
