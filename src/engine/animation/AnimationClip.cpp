#include "engine/animation/AnimationClip.h"

namespace engine {

static const Registered<AnimationClip> registered{"AnimationClip"};

void AnimationTrack::describe(Describe<AnimationTrack>& type) {
  type.field("path", &AnimationTrack::path)
      .required("property", &AnimationTrack::property)
      .required("keys", &AnimationTrack::keys)
      .field("adds", &AnimationTrack::adds)
      .field("optional", &AnimationTrack::optional);
}

void AnimationEvent::read(const Value& from, Reader& reader) {
  if (const Value time = from.find("at")) at = static_cast<float>(time.asNumber());
  call.read(from, nullptr, reader);
}

void AnimationClip::describe(Describe<AnimationClip>& type) {
  type.base<Asset>()
      .field("length", &AnimationClip::length)
      .field("loops", &AnimationClip::loops)
      .field("tracks", &AnimationClip::tracks)
      .field("events", &AnimationClip::events)
      .check<&AnimationClip::check>();
}

void AnimationClip::check(const Value& where) const {
  if (length < 0 || (loops && length == 0)) where.fail("the length must be more than 0");
  for (const AnimationTrack& track : tracks) {
    if (track.keys.keys().empty()) where.fail("\"" + track.property.name() + "\" has no keys");
    if (track.keys.lastTime() > length) {
      where.fail("\"" + track.property.name() + "\" goes on after the clip's end");
    }
  }
  float last = 0;
  for (const AnimationEvent& event : events) {
    if (event.at < last) where.fail("the times of events must rise, from 0");
    if (event.at > length && std::isfinite(event.at))
      where.fail("an event is after the clip's end");
    last = event.at;
  }
}

bool AnimationClip::calls(std::string_view type, std::string_view method) const {
  return std::any_of(events.begin(), events.end(), [&](const AnimationEvent& event) {
    return event.call.type().name == type && event.call.method() == method;
  });
}

void AnimationClip::checkOn(SceneObject& object, const Value& where) const {
  const auto fail = [&](const std::string& what) {
    where.fail("clip \"" + name() + "\" on \"" + object.name() + "\": there is no " + what);
  };
  for (const AnimationTrack& track : tracks) {
    if (track.optional) continue;
    SceneObject* target = object.findPath(track.path);
    if (!target) fail("\"" + track.path + "\"");
    if (track.property.on(*target).empty()) {
      fail("\"" + track.property.name() + "\" on \"" + target->name() + "\"");
    }
  }
  for (const AnimationEvent& event : events) {
    if (!object.findPath(event.call.path())) fail("\"" + event.call.path() + "\"");
  }
}

}  // namespace engine
