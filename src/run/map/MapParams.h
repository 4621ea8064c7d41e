#pragma once

namespace N_game {

class MapGenerationParameters;

// How the current run's maps are made.
class MapParams {
 public:
  static const MapGenerationParameters* parameters() { return _parameters; }
  static void setParameters(const MapGenerationParameters* parameters) { _parameters = parameters; }

 private:
  static inline const MapGenerationParameters* _parameters = nullptr;
};

}  // namespace N_game
