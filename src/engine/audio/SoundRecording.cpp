/*
 * Calls the device's mix directly instead of letting a device do it, gathers the result in memory
 * and writes it as a WAV file of 32-bit floats.
 */
#include "engine/audio/SoundRecording.h"

#include "engine/audio/SoundDevice.h"
#include "engine/io/Files.h"

namespace engine {

namespace {

template <class T>
void Append(std::string& file, T value) {
  // Bytes go out as they lie in memory, while WAV wants the lowest first.
  file.append(reinterpret_cast<const char*>(&value), sizeof(value));
}

}  // namespace

SoundRecording::SoundRecording() {
  SoundDevice::OpenForRecording();
}

void SoundRecording::Continue(double seconds) {
  m_Seconds += seconds;
  size_t before = m_Samples.size();
  // Rounding the total keeps errors from adding up: three calls of 1.44 samples end at 1, 3 and 4.
  // Growing may move the samples, which ends earlier views of them.
  m_Samples.resize(std::llround(m_Seconds * SoundReader::SamplesPerSecond));
  SoundDevice::Mix(SoundDevice::Get(), std::span(m_Samples).subspan(before));
}

void SoundRecording::Save(const std::string& path) const {
  constexpr uint16_t Floats = 3, Channels = 2, BitsPerValue = 32;
  auto size = static_cast<uint32_t>(m_Samples.size() * sizeof(StereoSample));
  std::string file = "RIFF";
  // The size leaves out the first 8 bytes: 4 for "WAVE", 24 for the format and 8 for the data's
  // header make 36.
  Append<uint32_t>(file, size + 36);
  file += "WAVEfmt ";
  Append<uint32_t>(file, 16);  // bytes of the format, which follows
  Append<uint16_t>(file, Floats);
  Append<uint16_t>(file, Channels);
  Append<uint32_t>(file, SoundReader::SamplesPerSecond);
  Append<uint32_t>(file, SoundReader::SamplesPerSecond * sizeof(StereoSample));
  Append<uint16_t>(file, sizeof(StereoSample));
  Append<uint16_t>(file, BitsPerValue);
  file += "data";
  Append<uint32_t>(file, size);
  file.append(reinterpret_cast<const char*>(m_Samples.data()), size);
  Files::Write(path, file);
}

}  // namespace engine
