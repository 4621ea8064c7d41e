#pragma once

// Enough of FlatBuffers for a header to say that its class can be saved.
namespace flatbuffers {

class FlatBufferBuilder;
template <class T>
struct Offset;
template <class T>
class Vector;

}  // namespace flatbuffers
