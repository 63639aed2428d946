#pragma once

#include "core/collect_block_type.h"
#include "engine/graphics/sprite.h"
#include "engine/scene/binding.h"

#include <functional>
#include <map>

namespace plum {

class Image;
class Label;
enum class MissionKind;

/// The picture of every goal and collectable item, by id.
class CollectIconTable {
public:
    struct Element {
        std::string id;
        Sprite sprite;

        FIELDS(Element, id, sprite);
    };

    CollectIconTable();

    static const CollectIconTable& Instance();
    /// The variant for the player's gem skin if there is one, else the plain picture, else none.
    Sprite GetSprite(const std::string& name) const;

private:
    std::map<std::string, Sprite> dictionary;
};

/// A goal's picture and count. The style `goal` is its look.
class CollectBlockView : public Component {
public:
    /// None for the empty kind of goal.
    static Sprite GetCollectSprite(CollectBlockType type, const std::string& name);
    static Sprite GetCollectSprite(MissionKind kind, const std::string& name);

    virtual void UpdateSize();
    virtual void SetData(int count, Sprite sprite);
    void SetData(CollectBlockType type, int count, Sprite sprite);
    void SetData(MissionKind kind, int count, Sprite sprite);
    /// Shows "progress/count".
    void SetData(MissionKind kind, int progressCount, int count, Sprite sprite);
    virtual void UpdateTargetCount(int count);

    CollectBlockType collectType = CollectBlockType::Null;
    int targetCount = 0;
    Vec2 size{0};
    Ref<Image> targetImage;
    Ref<Label> targetCountText;
    /// What a `RescueFriend` goal shows in place of its count.
    std::function<int()> friendsOnBoard;

    FIELDS(CollectBlockView, targetImage, targetCountText);
};

class CollectBlockGameOverView : public CollectBlockView {};

/// A goal during play: it pops at every change, and shows a check mark in place of a count of 0. The count
/// needs its own parent object, which is what gets hidden. The style `goal_in_play` is its look.
class CollectBlockPlayView : public CollectBlockView {
public:
    using CollectBlockView::SetData;

    void UpdateSize() override;
    void SetData(int count, Sprite sprite) override;
    void UpdateTargetCount(int count) override;

    Ref<SceneObject> check;

    FIELDS_EXTENDING(CollectBlockPlayView, CollectBlockView, check);

private:
    void ShowDone(bool done);
    /// Ends a running pop, so that the rest scales can be read or set.
    void Settle();

    float targetCountTextScale = 1;
    float targetImageScale = 1;
    bool popped = false;
};

} // namespace plum
