#include "engine/animation/AnimationPlayer.h"
#include "engine/draw/Camera.h"

namespace N_game {
namespace {

struct SplashVideoClipData {
  static void describe(engine::Describe<SplashVideoClipData>& type) {
    type.required("clip", &SplashVideoClipData::clip)
        .required("aspectRatio", &SplashVideoClipData::aspectRatio)
        .field("resolutionWidthMin", &SplashVideoClipData::resolutionWidthMin);
  }

  const engine::AnimationClip* clip = nullptr;
  float aspectRatio = 0;  // for windows that are wider than that
  int resolutionWidthMin = 0;
};

// Gives one of the first pictures the clip that was made for such a window: the first that fits.
class AppleSplashScreenVideoHelper final : public engine::Component {
 public:
  static void describe(engine::Describe<AppleSplashScreenVideoHelper>& type) {
    type.base<engine::Component>()
        .required("camera", &AppleSplashScreenVideoHelper::_camera)
        .required("videoPlayer", &AppleSplashScreenVideoHelper::_videoPlayer)
        .required("videos", &AppleSplashScreenVideoHelper::_videos);
  }

 protected:
  void onStart() override {
    for (const SplashVideoClipData& video : _videos) {
      if (video.aspectRatio >= _camera->aspect()) continue;
      if (video.resolutionWidthMin >= _camera->pixels().x) continue;
      return _videoPlayer->play(*video.clip);
    }
  }

 private:
  engine::Ref<engine::Camera> _camera;
  engine::Ref<engine::AnimationPlayer> _videoPlayer;
  std::vector<SplashVideoClipData> _videos;
};
const engine::Registered<AppleSplashScreenVideoHelper> registered{"AppleSplashScreenVideoHelper"};

}  // namespace
}  // namespace N_game
