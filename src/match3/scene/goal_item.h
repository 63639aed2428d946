#pragma once

#include "engine/graphics/sprite.h"
#include "engine/scene/binding.h"
#include "match3/stage/stage_record.h"

namespace plum {

class Image;
class Label;

/// The icon of a kind of goal, in the player's gem skin; none for a kind that has no icon.
Sprite GoalSprite(MissionKind kind);

/// The goal widget of the dormant screens: an icon with a count, or a grey icon with a check mark.
class GoalItem : public Component {
public:
    /// The kind's id in the icon table; empty for a kind that has no icon.
    static std::string GetMissionSpriteName(MissionKind kind);

    void SetInfo(const MissionInfo& info, int index);
    void SetSprite(MissionKind kind);
    /// With `per` the number is a percentage, and never counts as done.
    void SetLabel(int num, bool per);

    Vec3 m_LocalPos{0};
    Ref<Image> m_Sprite;
    Ref<Label> m_Label;
    Ref<SceneObject> m_Check;
    MissionInfo m_Info;

    FIELDS(GoalItem, m_LocalPos, m_Sprite, m_Label, m_Check);
};

} // namespace plum
