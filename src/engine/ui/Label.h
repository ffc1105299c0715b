#pragma once

#include "engine/text/Localizer.h"
#include "engine/text/TextLayout.h"
#include "engine/ui/Widget.h"

namespace engine::ui {

// A text. Its size and printed width are right inside the call that sets it.
//   label->SetText(Format("{0:n0}", gold));
class Label : public Widget, public LocalizedText {
 public:
  const std::string& Text() const { return m_Text; }
  void SetText(const std::string& text) override;

  engine::Font* Font() const { return m_Font; }
  void SetFont(engine::Font* font) override { Change(m_Font, Ref<engine::Font>(font)); }
  float FontSize() const { return m_FontSize; }
  void SetFontSize(float size) { Change(m_FontSize, size); }
  bool IsBold() const { return m_IsBold; }

  // Automatic goes by the pivot: a label that is held in its middle is centred.
  TextAlignment Alignment() const { return m_Alignment; }
  void SetAlignment(TextAlignment alignment) { Change(m_Alignment, alignment); }
  // Free size fits the widget to the text; the others keep its width. A label that was never given a size
  // keeps the one that it has when this changes.
  TextOverflow Overflow() const { return m_Overflow; }
  void SetOverflow(TextOverflow overflow);
  int MaxLines() const { return m_MaxLines; }  // 0 is any number
  void SetMaxLines(int lines) { Change(m_MaxLines, lines); }
  // Colour marks like "[FF0000]". Off for texts that players write.
  void SetMarkup(bool markup) { Change(m_Markup, markup); }

  // Around the letters, below them. A distance of 0 is none.
  void SetOutline(engine::Color color, float distance);
  // Without it there is no shadow either.
  void ShowOutline(bool isShown);

  Vector2 PrintedSize() const;
  const TextLayout& Layout() const;
  // The upper left corner of the laid out text in the object's own space.
  Vector2 TextOrigin() const;
  // Another text, broken into lines as this label would.
  std::string Wrap(std::string_view text) const;

  void SetSize(float width, float height) override;
  void SetPivot(Vector2 pivot) override;
  void MakePixelPerfect() override {}

  void OnLateUpdate() override;
  void OnAfterLoad() override;
  FIELDS(Widget, m_Text, m_Font, m_FontSize, m_IsBold, m_Alignment, m_Overflow, m_MaxLines, m_Spacing,
         m_Markup, m_OutlineColor, m_OutlineDistance, m_ShadowDistance)

  // Brings the texture of all letters up to date. False when letters have moved in it: labels that were built
  // before have to be built again.
  static bool UploadGlyphs();

 protected:
  void Fill(Geometry& geometry) override;
  void Finish(Geometry& geometry) override;
  engine::Texture* DrawnTexture() const override;

 private:
  template <class T>
  void Change(T& setting, T value) {
    if (setting == value) return;
    setting = std::move(value);
    LayOut();
  }
  TextStyle Style() const;
  void LayOut();

  // How the text lies on the screen's pixels, on which the sharpness of its letters depends.
  struct PixelPlace {
    float PixelsInUnit = 1;
    Vector2 Origin{0};
    bool IsNear(const PixelPlace& other) const;
  };
  PixelPlace FindPixelPlace() const;

  std::string m_Text;
  Ref<engine::Font> m_Font;
  float m_FontSize = 30;
  bool m_IsBold = false;
  TextAlignment m_Alignment = TextAlignment::Automatic;
  TextOverflow m_Overflow = TextOverflow::FreeSize;
  int m_MaxLines = 0;
  Vector2 m_Spacing{0};  // added between letters and between lines
  bool m_Markup = true;
  engine::Color m_OutlineColor{0, 0, 0, 1};
  float m_OutlineDistance = 0;
  float m_ShadowDistance = 0;  // the outline once more, so much further down: letters that stand on an edge
  bool m_HasOutline = true;

  Vector2 m_Box{0};  // what SetSize asked for
  mutable Pin<const TextLayout> m_Layout;
  TextMesh m_Mesh;  // only while the vertices are built
  PixelPlace m_DrawnPlace;
  int m_SeenPlacement = 0;
  bool m_HasMoved = false;
};

}  // namespace engine::ui
