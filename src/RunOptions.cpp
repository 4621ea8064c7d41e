#include "RunOptions.h"

#include <charconv>
#include <cstdio>
#include <stdexcept>

#include "engine/input/HandScript.h"

namespace N_game {
namespace {

constexpr auto help = R"(Duskbanner. For players there is nothing to say here; developers may add:
  --scene NAME        begin with this scene
  --run '{ ... }'     begin with this run; "--classes TestInfo" tells what can stand in it
  --test Workshop     with the keys for developers, or other switches: any TestDefinition
  --size 1280x720     of the window
  --saves FOLDER      keep the player's files there
  --classes [NAME]    tell what content may use: all classes, or the fields and calls of one

Simulated players, a careless and a careful one, can play by themselves and tell how they fared:
  --simulate N        so many runs with every hero; with the gear and relics of --run, those heroes
                      whom it fits
  --meet N            N rounds with every monster and on every board, ten with any two monsters;
                      --board NAME leaves all others out
  --seed N            other runs; the same seed repeats them
  --board SCENE       only this board, each time anew
  --world N           in which it stands, 1 to 3
  --player Careful    only this one of the two, or "Blind", who aims at nobody
  --at-once N         play so many at the same time; otherwise as many as there are cores

  --maps N            make the maps of N seeds for every kind of run, and tell whether all can be
                      finished and what lies on the way

  --screens all       open every screen of the board over every other, and those of the player all
                      through the end of a board; tell which leave the play frozen or the player
                      without hands; or only with one: PauseMenu, Map, Gear, ModifiersMenu, Armor, Skill, Trinket,
                      Dialog, Settings

  --wander N          press anything N times on all devices, from the first picture on, and tell
                      where there was no way on or a run was lost unasked; with --seed

  --layouts [DE]      open every screen in windows from 480x800 to 3440x1440, and tell which texts
                      of this language are cut, too small or on top of others, and which buttons;
                      without one, of an English that is a third longer than ours; --picture FOLDER shows them

  --cards FOLDER      save pictures of all cards side by side

At a show, devices share their records with a station on this network, and only then:
  --scene trailer_station    be the station
  -ip ADDRESS -port 7777     play here and share; the station has room on the ports 7777 to 7780
There, everybody begins anew and takes a report card home:
  --test Fair

With one of these the game is rehearsed: 60 frames to the second however long they take, nobody's
hands but the script's, and the player's own files are left alone.
  --script FILE       what the player does
  --frames N          end after so many frames
  --picture FILE      save the last frame as PNG
  --sound FILE.wav    save what would be heard; FILE.wav.txt tells what began (+) and ended (-) when,
                      and what became louder or softer (~)
Beside one of them, and only there:
  --today 2026-10-25  another day than usual; a --run has its season's rules, too
Without a screen, set SDL_VIDEODRIVER=offscreen.

)";

int wholeNumber(const std::string& text) {
  int number = 0;
  const auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), number);
  if (error != std::errc{} || end != text.data() + text.size() || number <= 0) {
    throw std::runtime_error("\"" + text + "\" is no number above 0");
  }
  return number;
}

}  // namespace

RunOptions::RunOptions(int count, char** words) {
  const std::map<std::string, std::function<void(const std::string&)>> options{
      {"--scene", [&](const std::string& value) { scene = value; }},
      {"--run", [&](const std::string& value) { run = value; }},
      {"--test", [&](const std::string& value) { test = value; }},
      {"--today", [&](const std::string& value) { today = value; }},
      {"--script", [&](const std::string& value) { script = value; }},
      {"--picture", [&](const std::string& value) { picture = value; }},
      {"--sound", [&](const std::string& value) { sound = value; }},
      {"--saves", [&](const std::string& value) { saves = value; }},
      {"--frames", [&](const std::string& value) { frames = wholeNumber(value); }},
      {"--maps", [&](const std::string& value) { surveyedMaps = wholeNumber(value); }},
      {"--cards", [&](const std::string& value) { cardsFolder = value; }},
      {"--screens", [&](const std::string& value) { surveyedScreen = value; }},
      {"--simulate", [&](const std::string& value) { simulatedRuns = wholeNumber(value); }},
      {"--meet", [&](const std::string& value) { roundsToMeet = wholeNumber(value); }},
      {"--wander", [&](const std::string& value) { presses = wholeNumber(value); }},
      {"--seed", [&](const std::string& value) { seed = wholeNumber(value); }},
      {"--board", [&](const std::string& value) { board = value; }},
      {"-ip",
       [&](const std::string& value) {
         isAtShow = true;
         stationIp = value;
       }},
      {"-port",
       [&](const std::string& value) {
         isAtShow = true;
         try {
           const int port = wholeNumber(value);
           if (port > 65535) throw std::runtime_error("there is no port " + value);
           stationPort = port;
         } catch (const std::exception& error) {
           std::fprintf(stderr, "%s; port %d is taken\n", error.what(), stationPort);
         }
       }},
      {"--world",
       [&](const std::string& value) {
         world = wholeNumber(value);
         if (world > 3) throw std::runtime_error("there are only three worlds");
       }},
      {"--player", [&](const std::string& value) { player = value; }},
      {"--at-once", [&](const std::string& value) { atOnce = wholeNumber(value); }},
      {"--size",
       [&](const std::string& value) {
         const std::size_t cross = value.find('x');
         if (cross == std::string::npos) throw std::runtime_error("a size is written 1280x720");
         size = {wholeNumber(value.substr(0, cross)), wholeNumber(value.substr(cross + 1))};
       }},
  };
  for (int i = 1; i < count; ++i) {
    const std::string option = words[i];
    if (option == "--help") {
      std::fputs(help, stdout);
      std::fputs(engine::HandScript::help, stdout);
      isHelp = true;
      return;
    }
    if (option == "--classes") {
      classes = i + 1 < count ? words[++i] : "";
      continue;
    }
    if (option == "--layouts") {
      laidOutLanguage = i + 1 < count && words[i + 1][0] != '-' ? words[++i] : "";
      continue;
    }
    const auto found = options.find(option);
    if (found == options.end() || i + 1 == count) {
      throw std::runtime_error("\"" + option + "\" is not understood; --help tells what is");
    }
    found->second(words[++i]);
  }
}

}  // namespace N_game
