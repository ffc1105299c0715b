#pragma once

namespace engine {

class Texture;

// Shows the pictures of a movie in a texture.
class PictureReader {
 public:
  virtual ~PictureReader() = default;

  // Of the whole movie, in seconds.
  virtual double Length() const = 0;
  virtual bool HasSound() const = 0;

  // The picture of that moment, in seconds. Moments come in order, except after a Seek.
  virtual void ShowAt(double time) = 0;
  virtual void Seek(double time) = 0;

  // None before the first picture.
  virtual engine::Texture* Texture() const = 0;
};

}  // namespace engine
