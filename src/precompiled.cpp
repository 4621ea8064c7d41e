// Holds the precompiled header that every room reads.
