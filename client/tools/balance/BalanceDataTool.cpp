/*
 * Unpacks an archive into a folder of enciphered files and deciphers such files again, each kind
 * of job on its own chain of threads. An update fills a folder beside the present one and then
 * swaps the two by renaming, so the old files stay until the new ones are complete. The job
 * threads write progress and counts under one mutex, and callers read them under the same one.
 * Both directions of the cipher take their key from getSecretKey; if that throws, the result is
 * empty.
 */
#include "client/tools/balance/BalanceDataTool.h"

#include <openssl/evp.h>

#include <algorithm>
#include <chrono>

#include "core/generic/Exception.h"
#include "core/log/Logger.h"
#include "core/settings/BuildSetting.h"
#include "core/settings/EditionServices.h"
#include "core/settings/RegionSetting.h"
#include "core/tools/FileUtil.h"
#include "engine/assets/ZipFiles.h"
#include "engine/device/Folders.h"
#include "sync/codec/Hash.h"

namespace game {

namespace fs = std::filesystem;
using namespace std::chrono_literals;

// Read for each file on the job's thread, hence atomic; a change during an update affects the
// files still to come.
std::atomic<bool> BalanceDataTool::useEncrypt = true;

// --- The cipher: Triple DES, block by block, with two keys ---

static constexpr std::size_t blockSize = 8;

namespace {

// One cipher for one direction. The key is the MD5 digest of the secret text: 16 bytes, which make
// the two 8-byte keys.
class BlockCipher {
public:
    explicit BlockCipher(bool encrypts) : context_(EVP_CIPHER_CTX_new(), EVP_CIPHER_CTX_free) {
        const std::string text = BalanceDataTool::getSecretKey();
        const std::vector<uint8_t> bytes(text.begin(), text.end());
        const Hash::Digest key = Hash::MD5().Calc(bytes, 0, static_cast<int32_t>(bytes.size()));
        check(context_ && EVP_CipherInit_ex(context_.get(), EVP_des_ede_ecb(), nullptr, key.bytes.data(),
                                            nullptr, encrypts) == 1);
        // Must follow the init. With padding on, deciphering would hold back the last block until
        // a final call, and none is made here; encrypt and decrypt handle the padding themselves.
        EVP_CIPHER_CTX_set_padding(context_.get(), 0);
    }
    // Whole blocks.
    void run(std::span<const uint8_t> from, uint8_t* to) {
        int written = 0;
        check(EVP_CipherUpdate(context_.get(), to, &written, from.data(), static_cast<int>(from.size())) ==
              1);
    }

private:
    static void check(bool worked) {
        if (!worked) throw Exception("The cipher does not work");
    }
    const std::unique_ptr<EVP_CIPHER_CTX, void (*)(EVP_CIPHER_CTX*)> context_;
};

} // namespace

// The build stage goes before the runtime stage; one that is unlisted or has an empty key is
// passed over.
std::string BalanceDataTool::getSecretKey() {
    const auto editions = EditionServices::Load();
    const RegionSetting& edition = BuildSetting::currentSetting();
    for (const BuildStage each : {edition.buildStage, edition.runtimeStage}) {
        const auto found = editions.find(each);
        if (found != editions.end() && !found->second.balanceDataKey.empty())
            return found->second.balanceDataKey;
    }
    throw Exception("This edition has no key for balance data");
}

BalanceDataTool::Bytes BalanceDataTool::encrypt(std::span<const uint8_t> sourceBytes) {
    try {
        std::vector<uint8_t> text(sourceBytes.begin(), sourceBytes.end());
        // 1 to 8 bytes, each holding their number: 13 bytes get three 3s and become 16, while 16
        // bytes get eight 8s and become 24. Some padding is always there, so decrypt can tell it
        // from text.
        const std::size_t padding = blockSize - text.size() % blockSize;
        text.insert(text.end(), padding, static_cast<uint8_t>(padding));
        BlockCipher(true).run(text, text.data());
        return text;
    } catch (const std::exception& e) {
        Logger::Info(e.what());
        return {};
    }
}

// How many bytes of the last block are text; 0 for a damaged one.
static std::size_t textLength(std::span<const uint8_t> block) {
    // The last byte tells the length: a block that ends in 3, 3, 3 has 5 bytes of text.
    const std::size_t padding = block.back();
    if (padding == 0 || padding > blockSize) return 0;
    const auto isPadding = [&](uint8_t each) { return each == padding; };
    return std::ranges::all_of(block.last(padding), isPadding) ? blockSize - padding : 0;
}

BalanceDataTool::Bytes BalanceDataTool::decrypt(const Bytes& sourceBytes) {
    if (!sourceBytes.present()) return {};
    try {
        // The piece must be a multiple of 8, or a block would be split between two runs: 2,048,000
        // bytes are 256,000 blocks.
        constexpr std::size_t room = 10'000, piece = 2'048'000;
        const std::span<const uint8_t> source(*sourceBytes);
        std::vector<uint8_t> text(source.size() + room);
        BlockCipher cipher(false);
        const std::size_t blocks = source.size() / blockSize;
        // Where the last whole block begins: 24 bytes are 3 blocks, so 16. It stays out of the
        // loop, since its padding must not reach the text.
        const std::size_t last = blocks == 0 ? 0 : (blocks - 1) * blockSize;
        for (std::size_t at = 0; at < last; at += piece) {
            const std::size_t length = std::min(piece, last - at);
            cipher.run(source.subspan(at, length), text.data() + at);
            if (length < piece) break;
            BalanceDataTool& tool = instance();
            tool.set(tool.decryptProgress_,
                     static_cast<float>(at + length) / static_cast<float>(source.size()));
            std::this_thread::sleep_for(1ms);
        }
        // A size such as 20 fails this test: the first block has been deciphered, and the rest of
        // the text stays zero.
        if (blocks > 0 && source.size() % blockSize == 0) {
            uint8_t block[blockSize];
            cipher.run(source.subspan(last), block);
            std::copy_n(block, textLength(block), text.data() + last);
        }
        return text;
    } catch (const std::exception& e) {
        Logger::Info(e.what());
        return {};
    }
}

// --- Jobs ---

BalanceDataTool& BalanceDataTool::instance() {
    static BalanceDataTool tool;
    return tool;
}
BalanceDataTool::~BalanceDataTool() {
    // The last thread of a kind joins those before it, so one join waits for them all. A thread
    // still joinable at its destruction would end the program.
    if (updating_.joinable()) updating_.join();
    if (decrypting_.joinable()) decrypting_.join();
}

template <class T>
void BalanceDataTool::set(T& value, T to) {
    const std::lock_guard guard(lock_);
    value = to;
}
template <class T>
T BalanceDataTool::get(const T& value) const {
    const std::lock_guard guard(lock_);
    return value;
}
fs::path BalanceDataTool::extractPath() const {
    return Folders::data / "Update";
}
bool BalanceDataTool::isUpdating() const {
    return get(updates_) > 0;
}
bool BalanceDataTool::isDecrypting() const {
    return get(decryptions_) > 0;
}
float BalanceDataTool::updateProgress() const {
    return get(updateProgress_);
}
float BalanceDataTool::decryptProgress() const {
    return get(decryptProgress_);
}
int32_t BalanceDataTool::decryptStep() const {
    return get(decryptStep_);
}

template <class Job>
void BalanceDataTool::begin(std::thread& last, int32_t& count, Job job) {
    const std::lock_guard guard(lock_);
    ++count;
    // The new thread takes over the handle of the one before, which leaves last empty; assigning
    // to a joinable thread would end the program. So would an exception that leaves job, hence
    // jobs must catch their own.
    last = std::thread([this, &count, before = std::move(last), job = std::move(job)]() mutable {
        if (before.joinable()) before.join();
        job();
        const std::lock_guard ending(lock_);
        --count;
    });
}

void BalanceDataTool::updateBalanceData(std::vector<uint8_t> buffer) {
    BalanceDataTool& tool = instance();
    tool.begin(
        tool.updating_, tool.updates_,
        [&tool, archive = std::move(buffer), folder = tool.extractPath()] { tool.update(archive, folder); });
}

void BalanceDataTool::decryptBalanceData(RawBalanceData& rawData) {
    // The data are held by reference and must outlive the job.
    begin(decrypting_, decryptions_, [this, &rawData] { decryptAll(rawData); });
}

void BalanceDataTool::decryptAll(RawBalanceData& rawData) {
    int32_t step = 0;
    for (auto& [name, bytes] : rawData) {
        set(decryptProgress_, 0.0f);
        set(decryptStep_, step++);
        // A deciphered entry grows by decrypt's 10,000 extra bytes; one that fails keeps its old
        // bytes, and the loop goes on.
        if (Bytes text = decrypt(Bytes(bytes)); text.present()) bytes = std::move(text.edit());
    }
}

// --- Unpacking: all that can fail happens in a folder beside ---

static std::vector<uint8_t> readEntry(ZipReader& archive, std::size_t entry) {
    std::vector<uint8_t> bytes;
    std::vector<char> piece(1 << 16);
    archive.open(entry);
    while (const std::size_t count = archive.read(piece))
        bytes.insert(bytes.end(), piece.data(), piece.data() + count);
    return bytes;
}

void BalanceDataTool::unpack(const std::vector<uint8_t>& bytes, const fs::path& folder) {
    ZipReader archive = ZipReader::of({bytes.begin(), bytes.end()});
    const std::size_t count = archive.count();
    for (std::size_t i = 0; i < count; ++i) FileUtil::within(folder, archive.name(i));
    for (std::size_t i = 0; i < count; ++i) {
        set(updateProgress_, static_cast<float>(i) / static_cast<float>(count));
        const fs::path file = FileUtil::within(folder, archive.name(i)).lexically_normal();
        if (!file.has_filename()) {
            fs::create_directories(file);
            continue;
        }
        fs::create_directories(file.parent_path());
        Bytes content = readEntry(archive, i);
        // Only files at the top are enciphered: "a.txt" and "./a.txt" have no parent once
        // normalised, "sub/a.txt" has one.
        const bool isBelow = fs::path(archive.name(i)).lexically_normal().has_parent_path();
        if (useEncrypt && !isBelow) content = encrypt(*content);
        if (!content.present()) throw Exception("Cannot encipher " + file.filename().string());
        FileUtil::writeText(file, {reinterpret_cast<const char*>(content->data()), content->size()});
        std::this_thread::sleep_for(10ms);
    }
}

void BalanceDataTool::update(const std::vector<uint8_t>& archive, const fs::path& folder) {
    set(updateProgress_, 0.0f);
    const fs::path next = folder.string() + ".new", last = folder.string() + ".old";
    try {
        // The last one may have ended with the program, between the two moves below.
        if (!fs::exists(folder) && fs::exists(last)) fs::rename(last, folder);
        fs::remove_all(next);
        // Must come after the restoring rename, as this may be the only copy, and before the later
        // rename, which would fail onto a folder that has files.
        fs::remove_all(last);
        fs::create_directories(next);
        fs::create_directories(folder);
        // Only folders are carried over; a file at the top of the old folder is gone unless the
        // archive brings it again.
        for (const auto& each : fs::directory_iterator(folder)) {
            if (each.is_directory())
                fs::copy(each.path(), next / each.path().filename(), fs::copy_options::recursive);
        }
        unpack(archive, next);
        fs::rename(folder, last);
        fs::rename(next, folder);
        fs::remove_all(last);
        set(updateProgress_, 1.0f);
    } catch (const std::exception& e) {
        Logger::Error(std::string("The balance data stay as they were: ") + e.what());
        std::error_code ignored;
        // If the second rename failed, the old folder gets its name back. The error code keeps a
        // failure here from throwing out of the job.
        if (!fs::exists(folder, ignored)) fs::rename(last, folder, ignored);
        fs::remove_all(next, ignored);
    }
}

} // namespace game
