/*
 * Drives the older shell's small effects: a loading bar, localized labels, the gold box, banners
 * and replayed animators. Most of them work through an `Animator` on their own object and rely on
 * its clip names or clip order. The two box components share the touch lock in `GameManager`, so
 * each has to give touches back even when it is hidden early. Components that change their object
 * on hiding or at the end of a clip depend on the order of those steps.
 */
#include "older/shell/widgets.h"

#include "engine/effects/animator.h"
#include "engine/game.h"
#include "engine/graphics/image.h"
#include "engine/graphics/label.h"
#include "engine/ui/canvas.h"
#include "match3/engine/level_view.h"
#include "match3/engine/root/game_manager.h"
#include "match3/scene/text_tables.h"

namespace plum {

REGISTER_COMPONENT(TableLoadManager);
REGISTER_COMPONENT(TextLocalization);
REGISTER_COMPONENT(GoldBox);
REGISTER_COMPONENT(OpenGoldBox);
REGISTER_COMPONENT(FitController);
REGISTER_COMPONENT(Anim_Text);
REGISTER_COMPONENT(Banner_Pop);
REGISTER_COMPONENT(WidgetTweenResetter);
REGISTER_COMPONENT(TutorialManagerMatch3);

namespace {

// The lock is a single flag and not a count: one call with `true` frees touches, however many
// callers had blocked them.
void AllowTouches(bool on) {
    if (GameManager* root = GameManager::Instance()) {
        root->m_isTouch = on;
    }
}

/// Gives the clip's length.
float PlayFirstClip(Animator& animator) {
    if (animator.clips.empty()) {
        return 0;
    }
    animator.Play(animator.clips.begin()->first);
    // Asks for the length of the clip that is current, so `Play` has to come first.
    return animator.ClipLength(animator.ClipName());
}

} // namespace

void TableLoadManager::OnCreate() {
    BecomeInstance();
    Progress_bar->fill = 0;
}

void TableLoadManager::Init() {
    TableDataManager::Load_LocalizingTable();

    TableDataManager& tables = TableDataManager::Instance();
    // Only these four tables move the bar; the localizing table before them and the four after
    // them load without a step.
    for (const auto load : {&TableDataManager::Load_GateWay, &TableDataManager::Load_GoldBox,
                            &TableDataManager::Load_Shop, &TableDataManager::Load_DailyReward}) {
        (tables.*load)();
        TableLoadPlus();
    }
    tables.Load_FoodTruck();
    tables.Load_MissionGold();
    tables.Load_BuyGold();
    tables.Load_Achivement();
}

void TableLoadManager::TableLoadPlus() {
    // The counter goes up before the division. With the default maximum of 10, the first table
    // brings the bar to 0.1 and the fourth to 0.4.
    Progress_bar->fill = InverseLerp(0, m_MaxProcess, ++m_Process);
}

void TextLocalization::OnShow() {
    // A label bound in the scene is kept; otherwise the one on the same object is looked up once
    // and remembered.
    if (!Text) {
        Text = Owner()->GetComponent<Label>();
    }
    Text->SetText(TableDataManager::GetLocalizeText(TextIndex));
}

void GoldBox::OnCreate() {
    Owner()->GetComponent<Animator>()->finished.Add(this, [this](const std::string& clip) {
        if (clip == "BOX_OPEN") {
            ChangeGoldBox();
        }
    });
}

void GoldBox::openAniSetting() {
    Owner()->GetComponent<Animator>()->Play("BOX_OPEN");
    AllowTouches(false);
}

void GoldBox::ChangeGoldBox() {
    // Stopped before the object is hidden, so that `OnHide` does not take the opening for one that
    // was cut short.
    Owner()->GetComponent<Animator>()->Stop();
    Owner()->SetActive(false);
    OpenGoldBox->SetActive(true);
    LogInfo("ChangeGoldBox::::::::::::::::::");
    AllowTouches(true);
}

void GoldBox::OnHide() {
    // A hidden box does not end its opening, which would give the touches back.
    if (Owner()->GetComponent<Animator>()->IsPlaying("BOX_OPEN")) {
        AllowTouches(true);
    }
}

void OpenGoldBox::OnStart() {
    PlayLevelSound(LevelClip::Buy);
    AllowTouches(false);
    // Remembers that this box blocked the touches, so that `OnHide` gives them back once, and not
    // at all if the box never started.
    holdsTouches = true;
    // Hiding the object is what ends the lock, through `OnHide`. Hiding it earlier has the same
    // effect.
    After(1, [this] { Owner()->SetActive(false); });
}

void OpenGoldBox::OnHide() {
    if (std::exchange(holdsTouches, false)) {
        AllowTouches(true);
    }
}

void FitController::OnCreate() {
    const Vec2 screen = Game::Current().ScreenSize();
    // The ratios must be exactly equal. A screen of 1080 by 1920 matches an entry of 9 by 16, as
    // both give 0.5625, but one of 1080 by 1921 does not.
    const bool fitsHeight = std::ranges::any_of(
        m_ListPPI_Ratio, [&](Vec2 shape) { return shape.x / shape.y == screen.x / screen.y; });

    const Ref<Canvas> uiroot = Owner()->GetComponent<Canvas>();
    uiroot->match = fitsHeight ? 1 : 0;
    uiroot->Fit();
}

void Anim_Text::SetSprite(std::string_view spritename) {
    Image* picture = Owner()->GetComponent<Image>();
    picture->SetSprite(spritename);
    picture->SetNativeSize();
    // The clip's length becomes the time until the picture returns to the pool. An animator
    // without clips gives 0.
    SetRestoreTime(PlayFirstClip(*Owner()->GetComponent<Animator>()));
}

void Banner_Pop::MoveToBottom() {
    Owner()->GetComponent<Animator>()->Play("TO_BOTTOM");
}

void Banner_Pop::Popup_pop() {
    Owner()->GetComponent<Animator>()->Play("TO_TOP");
}

void WidgetTweenResetter::OnCreate() {
    // The placement is taken once, at creation. If the object is moved on purpose later, the next
    // hide still puts it back here.
    if (usingDefault) {
        defaultPosition = Owner()->position;
        defaultScale = Owner()->scale;
        defaultRotation = Owner()->rotation;
    }
    for (const auto& component : Owner()->Components()) {
        if (auto* animator = dynamic_cast<Animator*>(component.get())) {
            Tweeners.emplace_back(animator);
        }
    }
}

void WidgetTweenResetter::Play(bool withReset) {
    for (Animator* animator : Tweeners) {
        // Without a reset only idle animators are started.
        if (withReset || !animator->IsPlaying()) {
            PlayFirstClip(*animator);
        }
    }
}

void WidgetTweenResetter::OnHide() {
    for (Animator* animator : Tweeners) {
        PlayFirstClip(*animator);
        animator->Stop();
    }
    // Written back after the animators have stopped, so that no running clip moves the object
    // again.
    if (usingDefault) {
        Owner()->position = defaultPosition;
        Owner()->scale = defaultScale;
        Owner()->rotation = defaultRotation;
    }
}

} // namespace plum
