#pragma once

// The names of all that stands on a screen, for headers. A .cpp includes what it uses.
namespace engine {
class Localizer;
class SkeletonAnimation;
}  // namespace engine

namespace engine::ui {
class Button;
class CenterOnChild;
class Grid;
class Image;
class Label;
class Layout;
class Listener;
class Panel;
class PopupList;
class ProgressBar;
class ScrollBar;
class ScrollView;
class Slider;
class Sprite;
class Table;
class TextInput;
class Toggle;
class Typewriter;
class Widget;
class WrapContent;
}  // namespace engine::ui
