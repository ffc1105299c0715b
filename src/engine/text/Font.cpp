/*
 * Finds the typefaces for packaged, installed and picture fonts, and picks the one that draws each
 * character. The public Font functions go through a single FontLibrary, which owns the typefaces
 * and remembers the results of its searches, failed ones included. A Font holds only plain
 * pointers to its regular and bold faces. FaceFor turns to the library's fallbacks when the font's
 * own face lacks a character.
 */
#include "engine/text/Font.h"

#include <filesystem>

#include "engine/core/Console.h"
#include "engine/io/Asset.h"
#include "engine/io/Json.h"
#include "engine/io/Resources.h"
#include "engine/text/Typeface.h"

namespace engine {

namespace {

const AssetLoader trueTypeFonts(typeid(Font), ".ttf", &Font::FromAsset);
const AssetLoader openTypeFonts(typeid(Font), ".otf", &Font::FromAsset);
const AssetLoader namedFonts(typeid(Font), ".font", &Font::FromNames);

// Asked in this order for a character that a font lacks; then all others of the kind "NotoSans…".
const char* const FallbackFamilies[] = {
    "NotoSans",        "NotoSansArabic",   "NotoSansThai", "NotoSansCJK", "NotoSansHebrew",
    "NotoSansSymbols", "NotoSansSymbols2", "NotoSansMath", "DejaVuSans",  "Symbola_hint",
};

// Both are null when nothing was found; the caches keep such a pair so as not to search again.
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

  // The typefaces of an asset that is unloaded and loaded again stay the same.
  Font* FromAsset(std::span<const uint8_t> file, const std::string& path) {
    // The file is parsed only when its path is new. A reload makes a new Font around the old
    // typefaces, and a file that gave none throws again at each load.
    auto [place, isNew] = m_Packaged.try_emplace(path);
    if (isNew) place->second = WithBold(Keep(Typeface::FromMemory(file)), nullptr);
    if (!place->second.Regular) throw InputOutputError(path + " is no font");
    return new Font(place->second.Regular, place->second.Bold);
  }

  Font* FromPictures(std::vector<GlyphPicture> pictures) {
    const Typeface* face = Keep(Typeface::FromPictures(std::move(pictures)));
    // Pictures have no bold version, so one face serves for both.
    return new Font(face, face);
  }

  Font* FromNames(const Json& names) {
    std::string regular = names.Text("regular");
    // Without a "bold" entry both names are the same, and Installed returns the same typeface
    // twice. FaceFor recognises a font that is heavy as it is by these equal pointers.
    auto* font = new Font(Installed(regular), Installed(names.Text("bold", regular)));
    font->m_ScaleOfOthers = names.Float("otherScripts", 1);
    return font;
  }

  Font* FindInstalled(const std::string& name) {
    // The name is remembered even if no font has it, so the warning comes once. Missing names then
    // share the default font's object.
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
    // An empty result is kept as well: a character that no font has would otherwise go through all
    // the Noto families each time it is drawn.
    auto [place, isNew] = m_Fallbacks.try_emplace(character);
    if (isNew) place->second = FindFallback(character);
    return place->second.Of(bold);
  }

 private:
  FontLibrary() {
    // With an error code, a root folder that doesn't exist yields no entries instead of an
    // exception.
    std::error_code noFolder;
    for (const char* root : {"/usr/share/fonts", "/usr/local/share/fonts"})
      for (const auto& entry : std::filesystem::recursive_directory_iterator(root, noFolder)) {
        // Where two files share a name without ending, emplace keeps the first one met, so
        // /usr/share/fonts wins over /usr/local/share/fonts.
        std::string ending = entry.path().extension();
        if (ending == ".ttf" || ending == ".otf" || ending == ".ttc")
          m_Files.emplace(entry.path().stem(), entry.path());
      }
  }

  // The files of a family end in "-Regular" and "-Bold"; some have no "-Regular".
  Faces Load(const std::string& name) {
    auto [place, isNew] = m_Families.try_emplace(name);
    if (!isNew) return place->second;
    // "NotoSerif-Regular" and "NotoSerif" both become the family "NotoSerif", whose bold file is
    // "NotoSerif-Bold". If "-Regular" isn't found, substr takes the whole name.
    std::string family = name.substr(0, name.rfind("-Regular"));
    const Typeface* regular = Open({family + "-Regular", family, name});
    return m_Families[name] = WithBold(regular, regular ? Open({family + "-Bold"}) : nullptr);
  }

  // A regular face without a bold file gets a bold one made from its own outlines.
  Faces WithBold(const Typeface* regular, const Typeface* bold) {
    return {regular, regular && !bold ? Keep(regular->Emboldened()) : bold};
  }

  const Typeface* Open(std::initializer_list<std::string> names) {
    for (const std::string& name : names)
      if (auto file = m_Files.find(name); file != m_Files.end())
        return Keep(Typeface::FromFile(file->second));
    return nullptr;
  }

  // Unlike Load, this takes the exact file name and tries no variants, so a ".font" that names a
  // missing file fails to load.
  const Typeface* Installed(const std::string& file) {
    auto [place, isNew] = m_Installed.try_emplace(file);
    if (isNew) place->second = Open({file});
    if (!place->second) throw InputOutputError("the font " + file + " is not installed");
    return place->second;
  }

  // Takes ownership for good. The vector may grow and move its pointers, but the typefaces stay at
  // their addresses.
  const Typeface* Keep(std::unique_ptr<Typeface> face) {
    return face ? m_Typefaces.emplace_back(std::move(face)).get() : nullptr;
  }

  Faces FindFallback(char32_t character) {
    auto find = [&](const std::string& family) {
      Faces faces = Load(family);
      return faces.Regular && faces.Regular->Has(character) ? faces : Faces();
    };
    // The listed families come first, so their order decides which font draws a character that
    // several have.
    for (const char* family : FallbackFamilies)
      if (Faces faces = find(family); faces.Regular) return faces;
    // The map is sorted, so all names with the prefix stand together from lower_bound on.
    // "NotoSansThai-Regular" is asked as the family "NotoSansThai"; other weights are passed over.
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
  std::map<std::string, const Typeface*> m_Installed;
  // m_Families is keyed by the name asked for, m_Packaged by the asset's path.
  std::map<std::string, Faces> m_Families, m_Packaged;
  std::map<std::string, Font*> m_Fonts;
  std::unordered_map<char32_t, Faces> m_Fallbacks;
  Font* m_Default = nullptr;
};

Font* Font::Find(const std::string& name) {
  // A packaged font hides an installed one of the same name.
  if (auto* packaged = Resources::Find<Font>(name)) return packaged;
  return FontLibrary::Get().FindInstalled(name);
}

Object* Font::FromAsset(std::span<const uint8_t> file, const std::string& path) {
  return FontLibrary::Get().FromAsset(file, path);
}

Font* Font::FromPictures(std::vector<GlyphPicture> pictures, Object* texture) {
  Font* font = FontLibrary::Get().FromPictures(std::move(pictures));
  font->m_PictureTexture = texture;
  return font;
}

Object* Font::FromNames(std::span<const uint8_t> file, const std::string&) {
  return FontLibrary::Get().FromNames(Json::Parse({reinterpret_cast<const char*>(file.data()), file.size()}));
}

Font* Font::Default() {
  return FontLibrary::Get().Default();
}

const Typeface* Font::FaceFor(char32_t character, bool bold) const {
  const Typeface* own = bold ? m_Bold : m_Regular;
  // A font of pictures answers for every character, even one it lacks, so no letters of another
  // font mix with it.
  if (own->Has(character) || own->HasPictures()) return own;
  // A font whose two faces are the same counts as heavy, so its fallbacks are bold even in regular
  // text.
  const Typeface* other = FontLibrary::Get().Fallback(character, bold || m_Regular == m_Bold);
  return other ? other : own;
}

float Font::ScaleOf(const Typeface* face, bool bold) const {
  // Needs the same bold flag that FaceFor was given; with the other one, the font's own face would
  // be scaled like a foreign one.
  return face == (bold ? m_Bold : m_Regular) ? 1 : m_ScaleOfOthers;
}

}  // namespace engine
