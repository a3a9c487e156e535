#pragma once

#include <iosfwd>
#include <string>
#include <vector>

// Whole folders and single texts as archives that everybody can open. Paths are relative to the folder in
// which the program runs. An empty password is none.
namespace game::ZipUtil2 {

// False for a folder that is not there and after a failure: then an archive that was there stays as it was,
// and so does the folder, which otherwise goes on request. Entries are named from the packed folder on:
// "bin/F.dat".
bool ZipFiles(const std::string& targetFolderPath, const std::string& zipFilePath,
              const std::string& password = {}, bool isDeleteFolder = false);

// False for an archive that is not there, that is damaged or that has an entry outside of the folder: what
// came before that stays there, and so does the archive, which otherwise goes on request. The folder's
// path has to end with "/": names of entries are put right behind it.
bool UnZipFiles(const std::string& zipFilePath, const std::string& unZipTargetFolderPath,
                const std::string& password = {}, bool isDeleteZipFile = false);

// Lists all files below a folder, those directly in it first. An empty folder counts as one whose name ends
// with "/".
std::vector<std::string> GenerateFileList(const std::string& Dir);

// Whether there is something in a file that nobody is writing. Only writers that lock it are noticed.
bool IsFileReady(const std::string& filename);

std::string ZipString(const std::string& str);
// The first entry, of UTF-8 or what its byte-order mark names. Throws for anything but an archive, and for a
// text above 64 MB.
std::string UnzipString(std::string buf);
std::string UnzipString(std::istream& inputStream);

} // namespace game::ZipUtil2
