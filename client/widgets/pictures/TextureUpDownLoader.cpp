/*
 * Holds one record per picture, under a key of its kind and id, with its address, its texture, the
 * images that wait and the download under way. The Load functions lead to LoadSub, which adds the
 * image to the waiting ones and answers from memory, from the kept file or by a download. Success
 * and failure alike reach the images through finish. DoInit replaces the records with those listed
 * on disk, so it has to run before the first request. Uploads share only the choice of server.
 */
#include "client/widgets/pictures/TextureUpDownLoader.h"

#include <span>
#include <utility>

#include "client/app/log/MYLOG.h"
#include "client/app/status/VersionCheckModule.h"
#include "client/ui/helpers/GUIHelper.h"
#include "core/settings/BuildSetting.h"
#include "core/settings/RegionSetting.h"
#include "core/text/TextBytes.h"
#include "core/text/TextUtil.h"
#include "core/time/TimeUtil.h"
#include "core/tools/FileUtil.h"
#include "engine/assets/ForeignPicture.h"
#include "engine/loop/Background.h"
#include "engine/web/Web.h"

namespace game {

static constexpr const char* logTitle = "TextureUpDownLoader";
static constexpr std::size_t largestFile = 16 * 1024 * 1024; // bytes

Routine TextureUpDownLoader::DoInit(TaskToken) {
    FrameLoop::guarded("reading the list of pictures", [this] {
        std::filesystem::create_directories(DownloadedPictures::fileOf("").parent_path());
        downInfoUnitDic = DownloadedPictures::loadIndex();
    });
    co_return;
}
void TextureUpDownLoader::saveIndex() const {
    FrameLoop::guarded("writing the list of pictures",
                       [this] { DownloadedPictures::saveIndex(downInfoUnitDic); });
}

// --- What can be shown ---

void TextureUpDownLoader::LoadGuildMark(Image* image, uint64_t guildId, uint64_t photoUid) {
    // The key carries the guild's number and the address that of the photo. A guild with a new
    // mark therefore keeps its record, and the changed address makes LoadSub download again.
    LoadSub(image, TextureDownloadType::GuildMark, guildId, GetUrl(photoUid), {});
}
bool TextureUpDownLoader::LoadUserLicense(Image* image, uint64_t teamId, uint64_t photoUid,
                                          LoadAction onLoadComplete) {
    return LoadSub(image, TextureDownloadType::UserLicense, teamId, GetUrl(photoUid),
                   std::move(onLoadComplete));
}
void TextureUpDownLoader::LoadNoticeData(Image* image, uint64_t noticeId, const std::string& url,
                                         LoadAction onLoadComplete) {
    LoadSub(image, TextureDownloadType::NoticeData, noticeId, url, std::move(onLoadComplete));
}
void TextureUpDownLoader::LoadEventData(Image* image, uint64_t eventId, const std::string& url,
                                        LoadAction onLoadComplete) {
    LoadSub(image, TextureDownloadType::EventData, eventId, url, std::move(onLoadComplete));
}

void TextureUpDownLoader::showBehind(Image* image, uint64_t eventId, const std::string& url) {
    if (!image) return;
    image->object()->setActive(false);
    if (!Instance) return;
    Instance->Forget(image); // the page may have been that of another event
    if (!url.empty()) Instance->LoadEventData(image, eventId, url);
}

// An upload address named by the server status wins over ownServer. GetUrl and uploadUrl both ask
// here, so the two directions switch together.
static bool hasOwnServer() {
    const bool isAnotherNamed = !VersionCheckModule::serverstatus().ServerInfo.PhotoUploadUrl.empty();
    return !TextureUpDownLoader::ownServer.empty() && !isAnotherNamed;
}

std::string TextureUpDownLoader::GetUrl(uint64_t photoUid) {
    if (hasOwnServer()) return format("{0}/{1}", ownServer, photoUid);
    return BuildSetting::currentSetting().photoRegion->GetUrl(toText(photoUid));
}

std::string TextureUpDownLoader::uploadUrl() {
    return hasOwnServer() ? ownServer : VersionCheckModule::PhotoUploadUrl();
}

// The number of the kind picks the form, so the table must follow the order of the enum. The
// prefix keeps equal ids apart, as in GM_7 and ND_7. Files are named by these keys: after a change
// of form the kept ones are no longer found.
static std::string keyOf(TextureDownloadType kind, uint64_t id) {
    static constexpr const char* forms[] = {"", "GM_{0}", "UL_{0}", "ND_{0}", "ED_{0}"};
    return format(forms[static_cast<std::size_t>(kind)], id);
}

// --- One picture ---

void TextureUpDownLoader::Forget(const Image* image) {
    for (auto& [key, unit] : downInfoUnitDic) {
        std::erase_if(unit.waiting, [=](const auto& each) { return each.image == image; });
    }
}

bool TextureUpDownLoader::LoadSub(Image* image, TextureDownloadType kind, uint64_t id, const std::string& url,
                                  LoadAction onLoadComplete) {
    if (!image) return false;
    // Comes before the check of the id, so that an id of 0 also ends an earlier wait. Otherwise
    // the former picture could still arrive.
    Forget(image);
    if (id == 0) return false;
    if (!image->style) image->style = "none"; // else it is a white box when its picture fails, or goes
    if (kind != TextureDownloadType::UserLicense) image->object()->setActive(false);

    const std::string key = keyOf(kind, id);
    const auto [at, isNew] = downInfoUnitDic.try_emplace(key);
    DownloadInfoUnit& unit = at->second;
    unit.eType = kind;
    unit.accessTimeUSec = TimeUtil::GetCurrentUSec();
    // Must be listed before the ways part: reqDownload may fail at once, and finish then has to
    // find this image.
    unit.waiting.push_back({image, std::move(onLoadComplete)});
    // Another address means another picture under the same key. A failure has emptied resUrl, so
    // the next real address differs from it and starts a new try.
    if (isNew || unit.resUrl != url) {
        unit.resUrl = url;
        saveIndex();
        reqDownload(key);
        return false;
    }
    if (unit.curWorkRoutine) return false;
    if (!unit.textureData && !loadFile(key, unit)) {
        reqDownload(key);
        return false;
    }
    // Runs onLoadComplete before this returns true.
    finish(unit);
    return true;
}

// Addresses come from outside: they name nothing on this device.
static bool isWebAddress(const std::string& url) {
    const std::string protocol = toLower(url.substr(0, url.find(':')));
    return protocol == "https" || protocol == "http";
}

// Whoever waits for an older picture of this key gets the new one, too. The older one's file would pass for
// it at the next start, if the download failed.
void TextureUpDownLoader::reqDownload(const std::string& key) {
    DownloadInfoUnit& unit = downInfoUnitDic.at(key);
    // Stopped first, so that the older download can't write its file or hand out its picture after
    // the removal below.
    unit.curWorkRoutine.stop();
    DownloadedPictures::remove(key);
    if (isWebAddress(unit.resUrl)) {
        unit.curWorkRoutine = startForLife(download(key));
    } else {
        fail(unit);
    }
}

static Picture readPicture(const std::string& file) {
    return readForeignPicture(textBytes(file));
}

// Makes up to four tries, as retryCount goes 3, 2, 1, 0, and stops at the first reply without an
// error. A body that can't be read as a picture is not requested again: the exception is logged
// and the way ends in fail.
Routine TextureUpDownLoader::download(std::string key) {
    DownloadInfoUnit& unit = downInfoUnitDic.at(key); // stays in place
    WebReply reply;
    for (int32_t retryCount = 3; retryCount >= 0; --retryCount) {
        reply = co_await Web::send({.url = unit.resUrl, .maxReply = largestFile});
        if (reply.error.empty()) break;
        MYLOG::Log(logTitle, "{0} / {1}", reply.error, retryCount);
    }
    if (reply.error.empty()) {
        try {
            Picture picture = co_await inBackground(readPicture, reply.body);
            // A Texture that exists is filled anew, not replaced, so images that show it already
            // keep a valid pointer.
            if (!unit.textureData) unit.textureData = std::make_unique<Texture>();
            unit.textureData->setPicture(std::move(picture));
            // Written only once the picture has been read, so an unreadable body doesn't become a
            // file. It has a guard of its own because the picture can be shown even if it can't be
            // kept.
            FrameLoop::guarded("keeping a picture",
                               [&] { FileUtil::writeText(DownloadedPictures::fileOf(key), reply.body); });
            // Cleared before finish: a callback that asks for this picture again would otherwise
            // be put among the waiting by LoadSub, with no download left to serve it.
            unit.curWorkRoutine = {};
            finish(unit);
            co_return;
        } catch (const std::exception& e) {
            MYLOG::Log(logTitle, "{0}", e.what());
        }
    }
    unit.curWorkRoutine = {};
    fail(unit);
}

// False for one that is gone or damaged.
bool TextureUpDownLoader::loadFile(const std::string& key, DownloadInfoUnit& unit) {
    try {
        const std::filesystem::path file = DownloadedPictures::fileOf(key);
        if (!std::filesystem::exists(file)) return false;
        unit.textureData = std::make_unique<Texture>(readForeignPicture(FileUtil::readBytes(file)));
        return true;
    } catch (const std::exception& e) {
        MYLOG::Log(logTitle, "{0}", e.what());
        return false;
    }
}

// All have their pictures before the first one hears of it: that may ask for others.
void TextureUpDownLoader::finish(DownloadInfoUnit& unit) {
    Texture* const picture = unit.textureData.get();
    // Taken out of the record first, since a callback may reach LoadSub or Forget, which change
    // the record's list while these loops run.
    const auto waiting = std::exchange(unit.waiting, {});
    for (const auto& each : waiting) {
        if (!each.image) continue;
        GUIHelper::setTexture(each.image, picture);
        each.image->object()->setActive(true);
    }
    for (const auto& each : waiting) {
        if (each.image && each.onLoadComplete) each.onLoadComplete(picture != nullptr);
    }
}
// Drops an older texture as well, so finish hands out null: the images are shown empty and the
// callbacks get false.
void TextureUpDownLoader::fail(DownloadInfoUnit& unit) {
    unit.resUrl.clear(); // the next one who asks tries again
    unit.textureData.reset();
    finish(unit);
}

// --- Uploads ---

Routine TextureUpDownLoader::UploadBuf(std::string uploadUrl, std::vector<uint8_t> bytes, uint64_t photoUid,
                                       std::function<void(bool)> callback) {
    WebForm form;
    form.addFile("file", toText(photoUid), "image/png", std::string(bytes.begin(), bytes.end()));
    WebRequest request = form.post(uploadUrl);
    request.timeout = 60'000; // milliseconds
    const WebReply reply = co_await Web::send(std::move(request));
    MYLOG::Log(logTitle, "{0}", reply.status == 0 ? reply.error : "Form upload complete!");
    // Only the body decides on success. The line logged above says complete for any status but 0,
    // even when the server has refused the photo.
    if (reply.body != "OK") {
        MYLOG::Log(logTitle, "Photo upload failed url:{0} filesize:{1}", uploadUrl, bytes.size());
    } else if (callback) {
        callback(true);
    }
}

} // namespace game
