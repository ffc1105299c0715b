// Packs the files of a folder into a bundle:  pack BUNDLE FOLDER
// Without compression: pictures and sounds have their own, and texts load three times as fast.
#include <zip.h>

#include <algorithm>
#include <cstdio>
#include <filesystem>
#include <string>
#include <vector>

int main(int, char** arguments) {
  namespace fs = std::filesystem;
  const char* bundle = arguments[1];
  fs::path folder = arguments[2];
  std::vector<fs::path> files;
  for (const fs::directory_entry& entry : fs::recursive_directory_iterator(folder))
    if (entry.is_regular_file()) files.push_back(entry.path());
  std::sort(files.begin(), files.end());

  zip_t* zip = zip_open(bundle, ZIP_CREATE | ZIP_TRUNCATE, nullptr);
  bool isGood = zip != nullptr;
  for (const fs::path& file : files) {
    zip_source_t* content = isGood ? zip_source_file(zip, file.c_str(), 0, -1) : nullptr;
    zip_int64_t entry =
        content ? zip_file_add(zip, file.lexically_relative(folder).c_str(), content, ZIP_FL_ENC_UTF_8) : -1;
    // The same content gives the same bytes.
    isGood = entry >= 0 && zip_set_file_compression(zip, entry, ZIP_CM_STORE, 0) == 0 &&
             zip_file_set_mtime(zip, entry, 0, 0) == 0;
  }
  if (isGood && zip_close(zip) == 0) return 0;
  std::fprintf(stderr, "can't pack %s: %s\n", bundle, zip ? zip_strerror(zip) : "it can't be written");
  return 1;
}
