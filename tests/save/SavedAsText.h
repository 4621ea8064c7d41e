#pragma once

#include <flatbuffers/idl.h>

#include <string>

#include "engine/system/Files.h"

// A save in readable form, by the schema of the sources. Reads every field that is there.
std::string savedAsText(const engine::Bytes& save, const std::string& rootTable);
engine::Bytes textAsSave(const std::string& text, const std::string& rootTable);
flatbuffers::Parser& saveSchema();
