#include "ui/widgets/goal_views.h"

#include "core/records/player_data.h"
#include "engine/base/log.h"
#include "engine/data/resources.h"
#include "engine/graphics/image.h"
#include "engine/graphics/label.h"

namespace plum {

REGISTER_COMPONENT(CollectBlockView);
REGISTER_COMPONENT(CollectBlockGameOverView);
REGISTER_COMPONENT(CollectBlockPlayView);

namespace {

constexpr float kPopScale = 1.2f;
constexpr float kDugUpScale = 1.15f;

struct IconFile {
    std::vector<CollectIconTable::Element> elements;

    FIELDS(IconFile, elements);
};

bool IsDugUp(CollectBlockType type) {
    using enum CollectBlockType;
    return type == DiggingCandy || (type >= DiggingTreasure_G3 && type <= DiggingTreasure_G1);
}

void Pop(SceneObject* object, float restScale, float secondsBack) {
    KillTweens(object);
    Sequence(object)
        .Append(TweenScale(object, kPopScale * restScale, 0.2f).SetEase(Ease::OutBack))
        .Append(TweenScale(object, restScale, secondsBack).SetEase(Ease::OutQuad));
}

} // namespace

CollectIconTable::CollectIconTable() {
    for (const Element& element : resources::Load<IconFile>("data/collect_icons").elements) {
        if (!dictionary.emplace(element.id, element.sprite).second) {
            LogError("Duplicate collect icon ID: {}", element.id);
        }
    }
}

const CollectIconTable& CollectIconTable::Instance() {
    return PerGame<CollectIconTable>();
}

Sprite CollectIconTable::GetSprite(const std::string& name) const {
    auto entry = dictionary.find(name + "_" + PlayerData::Current().match3Data.jewelPackId);
    if (entry == dictionary.end()) {
        entry = dictionary.find(name);
    }
    return entry == dictionary.end() ? Sprite() : entry->second;
}

Sprite CollectBlockView::GetCollectSprite(CollectBlockType type, const std::string& name) {
    return type == CollectBlockType::Null ? Sprite() : CollectIconTable::Instance().GetSprite(name);
}

Sprite CollectBlockView::GetCollectSprite(MissionKind kind, const std::string& name) {
    return kind == MissionKind{} ? Sprite() : CollectIconTable::Instance().GetSprite(name);
}

void CollectBlockView::UpdateSize() {
    if (collectType == CollectBlockType::RescueGingerMan) {
        const float width = targetImage->Owner()->RectSize().x * 23 / 38;
        size = {width, width / 27 * 50};
        targetImage->Owner()->size = size;
    }
}

void CollectBlockView::SetData(int count, Sprite sprite) {
    targetImage->sprite = sprite;
    // Without a sprite an image would be a white square.
    targetImage->SetEnabled(static_cast<bool>(sprite));
    UpdateTargetCount(count);
}

void CollectBlockView::SetData(CollectBlockType type, int count, Sprite sprite) {
    collectType = type;
    SetData(count, sprite);
}

void CollectBlockView::SetData(MissionKind, int count, Sprite sprite) {
    SetData(count, sprite);
}

void CollectBlockView::SetData(MissionKind, int progressCount, int count, Sprite sprite) {
    SetData(progressCount, sprite);
    targetCountText->SetText(fmt::format("{}/{}", progressCount, count));
}

void CollectBlockView::UpdateTargetCount(int count) {
    targetCount = std::max(count, 0);
    const bool countsFriends = collectType == CollectBlockType::RescueFriend && friendsOnBoard;
    targetCountText->SetNumber(countsFriends ? friendsOnBoard() : targetCount);
}

void CollectBlockPlayView::UpdateSize() {
    CollectBlockView::UpdateSize();
    if (IsDugUp(collectType)) {
        targetImageScale = kDugUpScale;
        Settle();
    }
}

void CollectBlockPlayView::SetData(int count, Sprite sprite) {
    if (popped) {
        Settle();
    }
    targetCountTextScale = targetCountText->Owner()->scale.x;
    targetImageScale = targetImage->Owner()->scale.x;
    check->SetActive(false);
    CollectBlockView::SetData(count, sprite);
}

void CollectBlockPlayView::UpdateTargetCount(int count) {
    CollectBlockView::UpdateTargetCount(count);
    if (collectType == CollectBlockType::CandlewynConnect) {
        targetCountText->Owner()->SetActive(false);
        return;
    }

    popped = true;
    Pop(targetImage->Owner(), targetImageScale, 0.4f);
    Pop(targetCountText->Owner(), targetCountTextScale, 0.2f);
    ShowDone(targetCount == 0);
}

void CollectBlockPlayView::ShowDone(bool done) {
    if (done && !check->IsActiveSelf()) {
        KillTweens(check);
        TweenScale(check, 1, 0.3f).From(Vec2(0)).SetEase(Ease::OutBack);
    }
    check->SetActive(done);
    targetCountText->Owner()->Parent()->SetActive(!done);
}

void CollectBlockPlayView::Settle() {
    KillTweens(targetImage->Owner());
    KillTweens(targetCountText->Owner());
    targetImage->Owner()->SetScale(targetImageScale);
    targetCountText->Owner()->SetScale(targetCountTextScale);
}

} // namespace plum
