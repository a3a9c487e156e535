#pragma once

#include <cstdint>
#include <functional>
#include <string>
#include <vector>

#include "client/app/modules/ModuleBase.h"
#include "client/widgets/pictures/DownloadInfoUnit.h"

namespace game {

// Shows pictures that do not come with the game: players' photos, marks of guilds, what notices and events
// show. Each is downloaded once, and its file stays until nobody has asked for it in a week.
//
//     TextureUpDownLoader::Instance->LoadNoticeData(image, notice.uid, address, shown);
//
// An image is hidden until its picture comes, or until that has failed: then it is shown empty. One that is
// used for something else meanwhile no longer waits, and its action is dropped. An id of 0 is nobody's.
class TextureUpDownLoader : public ModuleBase<TextureUpDownLoader> {
public:
    using LoadAction = std::function<void(bool isShown)>;

    void LoadGuildMark(Image* image, uint64_t guildId, uint64_t photoUid);
    // The image keeps what it shows until then. True when the picture was there already.
    bool LoadUserLicense(Image* image, uint64_t teamId, uint64_t photoUid, LoadAction onLoadComplete = {});
    void LoadNoticeData(Image* image, uint64_t noticeId, const std::string& url,
                        LoadAction onLoadComplete = {});
    void LoadEventData(Image* image, uint64_t eventId, const std::string& url,
                       LoadAction onLoadComplete = {});
    void Forget(const Image* image); // it no longer waits
    // Shows what lies behind the page of an event. Hidden for one without an address; the image may be null.
    static void showBehind(Image* image, uint64_t eventId, const std::string& url);

    // Where one server both takes and gives players' pictures, "http://127.0.0.1:15001/api/image", when the
    // settings name no other. Empty: they name one for each.
    inline static std::string ownServer;
    static std::string GetUrl(uint64_t photoUid);
    static std::string uploadUrl();
    // Sends a player's photo, a PNG file. The callback hears of success alone: without it the upload failed.
    static Routine UploadBuf(std::string uploadUrl, std::vector<uint8_t> bytes, uint64_t photoUid,
                             std::function<void(bool)> callback);

    Routine DoInit(TaskToken taskToken) override;
    void DoRelease() override {}

private:
    bool LoadSub(Image* image, TextureDownloadType kind, uint64_t id, const std::string& url,
                 LoadAction onLoadComplete);
    void reqDownload(const std::string& key);
    Routine download(std::string key);
    static bool loadFile(const std::string& key, DownloadInfoUnit& unit);
    static void finish(DownloadInfoUnit& unit);
    static void fail(DownloadInfoUnit& unit);
    void saveIndex() const;

    DownloadInfoUnits downInfoUnitDic;
};

} // namespace game
