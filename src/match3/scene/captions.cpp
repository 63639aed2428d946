#include "match3/scene/captions.h"

#include "engine/base/lists.h"
#include "engine/effects/animator.h"

namespace plum {

REGISTER_COMPONENT(Text_Ani);
REGISTER_COMPONENT(AnimatorRestore);

namespace {

constexpr float kCaptionSeconds = 2;

} // namespace

void Text_Ani::SetTextAni(int index) {
    for (SceneObject* caption : text_spr) {
        caption->SetActive(false);
    }
    if (HasIndex(text_spr, index)) {
        sel_spr = text_spr[index];
        sel_spr->SetActive(true);
    }
    SetRestoreTime(kCaptionSeconds);
}

void AnimatorRestore::OnShow() {
    const Animator* animator = Owner()->GetComponent<Animator>();
    SetRestoreTime(animator->ClipLength(animator->autoplay));
}

} // namespace plum
