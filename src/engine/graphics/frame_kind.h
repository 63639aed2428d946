#pragma once

namespace plum {

/// Whether a frame may put off work that would make it late.
enum class FrameKind {
    /// One of sixty in a second. A new text may be missing from it, and come with the next.
    Moving,
    /// A picture that stands alone and must be complete.
    Still
};

} // namespace plum
