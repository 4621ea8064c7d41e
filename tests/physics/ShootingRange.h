#pragma once

#include "TestBed.h"

// A ballista and a hero, in the scene "range". The view is 160 x 90 units on 1280 x 720 pixels, the
// pivot 40 above its middle.
inline constexpr const char* shootingRange = R"({ "objects": [
  { "name": "Camera", "position": [0, 60], "components": [ { "Camera": {} } ] },
  { "name": "Ballista", "position": [0, 100], "components": [
    { "AnimationPlayer": { "clips": ["load", "launch"] } },
    { "BallLauncher": {
      "rotationAnimation": "Turn", "rotationAnimationClip": "turn",
      "rotationSpeed": 60, "brakeSpeedModifier": 0.5,
      "preciseRotationSpeed": 1, "preciseAimHoldInitialDelayTime": 0.3, "preciseAimHoldDelayTime": 0.1,
      "bowAnimation": ".", "loadAnimationClip": "load", "launchAnimationClip": "launch",
      "pivot": "Turn", "launchPosition": "Turn/Point", "heroAttachPoint": "Turn/Point", "game": null,
      "mouseCursorDistanceThreshold": 0.1, "mouseMoveThresholdAfterFineAim": 0.05,
      "touchFineAimThreshold": 20, "touchFineAimReleaseThreshold": 60,
      "touchFineAimTimeToTrigger": 0.5, "touchFineAimSpeedScalar": 0.5 } } ],
    "children": [
      { "name": "Turn", "components": [ { "AnimationPlayer": { "clips": ["turn"] } } ],
        "children": [ { "name": "Point", "position": [0, -10] } ] } ] },
  { "name": "Hero", "components": [
    { "HeroBase": { "physics": ".", "calloutAnchor": "." } },
    { "SphereCollider": { "radius": 1.5 } },
    { "EnginePhysicsObject": { "enabled": false, "mass": 1, "linearAllowance": [1, 1, 0] } },
    { "BoardActor": {} } ] },
  { "name": "Aim", "position": [0, 60], "components": [ { "TouchRect": { "Id": "Aim", "size": [160, 90] } } ] },
  { "name": "Start", "components": [ { "TouchAimStartPoint": {} } ] },
  { "name": "Card", "position": [40, 60], "components": [ { "PointerTarget": { "areaSize": [8, 8] } } ] }
] })";

inline constexpr const char* shootingRangeDefinitions = R"({
  "turn": { "AnimationClip": { "length": 1, "tracks": [
    { "property": "angle", "keys": [[0, -103], [1, 103]] } ] } },
  "load": { "AnimationClip": { "length": 0.1, "events": [
    { "do": "BallLauncher.signalHeroLoadComplete" } ] } },
  "launch": { "AnimationClip": { "length": 0.1, "events": [
    { "do": "BallLauncher.signalLaunchAnimationComplete" } ] } },
  "Swift": { "BuffDefinition": { "types": ["Enrage"] } },
  "Slow": { "BuffDefinition": { "types": ["Weak"] } },
  "QuickShots": { "RuleDefinition": {
    "quickShotThreshold": 1, "quickShotSuccessBuff": "Swift", "quickShotFailureBuff": "Slow" } },
  "Windy": { "RuleDefinition": {
    "shouldOverrideGravity": true, "gravityOverrideValue": [22, -120, 0] } },
  "FlyingUp": { "RuleDefinition": {
    "shouldOverrideGravity": true, "gravityOverrideValue": [0, 400, 0] } }
})";

inline ContentFolder& addShootingRange(ContentFolder& folder) {
  return folder.add("definitions/range.json", shootingRangeDefinitions)
      .add("scenes/range.json", shootingRange);
}
