#pragma once

namespace plum {

/// Whether a frame may put off work that would make it late.
enum class FrameKind {
    /// A frame of normal play. A new text may be missing from it, and appear in the next.
    Moving,
    /// A screenshot, which must be complete.
    Still
};

} // namespace plum
