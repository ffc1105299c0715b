#include "engine/text/Font.h"

#include <filesystem>

#include "engine/core/Console.h"
#include "engine/text/Typeface.h"

namespace engine {

namespace {

// Asked in this order for a character that a font lacks; then all others of the kind "NotoSans…".
const char* const FallbackFamilies[] = {
    "NotoSans",        "NotoSansArabic",   "NotoSansThai", "NotoSansCJK", "NotoSansHebrew",
    "NotoSansSymbols", "NotoSansSymbols2", "NotoSansMath", "DejaVuSans",
};

struct Faces {
  const Typeface* Regular = nullptr;
  const Typeface* Bold = nullptr;
  const Typeface* Of(bool bold) const { return bold ? Bold : Regular; }
};

}  // namespace

// The installed fonts. It lasts as long as the process: fonts never change, and layouts and the glyph atlas
// refer to typefaces by address.
class FontLibrary {
 public:
  static FontLibrary& Get() {
    static auto* library = new FontLibrary;
    return *library;
  }

  Font* Find(const std::string& name) {
    auto [place, isNew] = m_Fonts.try_emplace(name);
    if (isNew) {
      Faces faces = Load(name);
      if (!faces.Regular)
        Console::Warning("There is no font \"" + name + "\"; the default font takes its place");
      place->second = faces.Regular ? new Font(faces.Regular, faces.Bold) : Default();
    }
    return place->second;
  }

  Font* Default() {
    if (!m_Default) {
      Faces faces;
      for (const char* family : FallbackFamilies)
        if (faces = Load(family); faces.Regular) break;
      if (!faces.Regular)
        throw EngineException("No fonts are installed; the package fonts-noto-core has them");
      m_Default = new Font(faces.Regular, faces.Bold);
    }
    return m_Default;
  }

  // None when no installed font has the character.
  const Typeface* Fallback(char32_t character, bool bold) {
    auto [place, isNew] = m_Fallbacks.try_emplace(character);
    if (isNew) place->second = FindFallback(character);
    return place->second.Of(bold);
  }

 private:
  FontLibrary() {
    std::error_code noFolder;
    for (const char* root : {"/usr/share/fonts", "/usr/local/share/fonts"})
      for (const auto& entry : std::filesystem::recursive_directory_iterator(root, noFolder)) {
        std::string ending = entry.path().extension();
        if (ending == ".ttf" || ending == ".otf" || ending == ".ttc")
          m_Files.emplace(entry.path().stem(), entry.path());
      }
  }

  // The files of a family end in "-Regular" and "-Bold"; some have no "-Regular".
  Faces Load(const std::string& name) {
    auto [place, isNew] = m_Families.try_emplace(name);
    if (!isNew) return place->second;
    std::string family = name.substr(0, name.rfind("-Regular"));
    std::string regular = FindFile({family + "-Regular", family, name});
    std::string bold = FindFile({family + "-Bold"});
    Faces faces;
    faces.Regular = Open(regular, Typeface::Weight::AsDrawn);
    if (!faces.Regular) return {};
    faces.Bold = Open(bold, Typeface::Weight::AsDrawn);
    if (!faces.Bold) faces.Bold = Open(regular, Typeface::Weight::Emboldened);
    return m_Families[name] = faces;
  }

  std::string FindFile(std::initializer_list<std::string> names) const {
    for (const std::string& name : names) {
      if (auto file = m_Files.find(name); file != m_Files.end()) return file->second;
      std::error_code noFile;
      if (std::filesystem::is_regular_file(name, noFile)) return name;
    }
    return "";
  }

  const Typeface* Open(const std::string& path, Typeface::Weight weight) {
    if (path.empty()) return nullptr;
    auto face = std::make_unique<Typeface>(path, weight);
    if (!face->IsValid()) return nullptr;
    return m_Typefaces.emplace_back(std::move(face)).get();
  }

  Faces FindFallback(char32_t character) {
    auto find = [&](const std::string& family) {
      Faces faces = Load(family);
      return faces.Regular && faces.Regular->Has(character) ? faces : Faces();
    };
    for (const char* family : FallbackFamilies)
      if (Faces faces = find(family); faces.Regular) return faces;
    const std::string prefix = "NotoSans", suffix = "-Regular";
    for (auto file = m_Files.lower_bound(prefix); file != m_Files.end() && file->first.starts_with(prefix);
         ++file) {
      if (!file->first.ends_with(suffix)) continue;
      if (Faces faces = find(file->first.substr(0, file->first.size() - suffix.size())); faces.Regular)
        return faces;
    }
    return {};
  }

  std::map<std::string, std::string> m_Files;  // file name without ending -> path
  std::vector<std::unique_ptr<Typeface>> m_Typefaces;
  std::map<std::string, Faces> m_Families;
  std::map<std::string, Font*> m_Fonts;
  std::unordered_map<char32_t, Faces> m_Fallbacks;
  Font* m_Default = nullptr;
};

Font* Font::Find(const std::string& name) {
  return FontLibrary::Get().Find(name);
}

Font* Font::Default() {
  return FontLibrary::Get().Default();
}

const Typeface* Font::FaceFor(char32_t character, bool bold) const {
  const Typeface* own = bold ? m_Bold : m_Regular;
  if (own->Has(character)) return own;
  const Typeface* other = FontLibrary::Get().Fallback(character, bold);
  return other ? other : own;
}

}  // namespace engine
