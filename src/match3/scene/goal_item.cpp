#include "match3/scene/goal_item.h"

#include "engine/data/resources.h"
#include "engine/graphics/image.h"
#include "engine/graphics/label.h"
#include "ui/widgets/goal_views.h"

namespace plum {

REGISTER_COMPONENT(GoalItem);

namespace {

constexpr Color kDoneTint{0.5f, 0.5f, 0.5f, 1};

struct GoalIconNames {
    static constexpr auto kResource = "data/goal_icon_names";

    std::map<MissionKind, std::string> names;

    FIELDS(GoalIconNames, names);
};

} // namespace

Sprite GoalSprite(MissionKind kind) {
    return CollectBlockView::GetCollectSprite(kind, GoalItem::GetMissionSpriteName(kind));
}

std::string GoalItem::GetMissionSpriteName(MissionKind kind) {
    const auto& names = Asset<GoalIconNames>().names;
    const auto entry = names.find(kind);
    return entry == names.end() ? "" : entry->second;
}

void GoalItem::SetInfo(const MissionInfo& info, int) {
    m_Info = info;
    SetSprite(info.kind);
    SetLabel(info.count, false);
    Owner()->position = m_LocalPos;
}

void GoalItem::SetSprite(MissionKind kind) {
    m_Sprite->sprite = GoalSprite(kind);
    m_Sprite->color = kWhite;
}

void GoalItem::SetLabel(int num, bool per) {
    const bool done = num <= 0 && !per;
    m_Label->Owner()->SetActive(!done);
    m_Check->SetActive(done);
    if (done) {
        m_Sprite->color = kDoneTint;
    } else {
        m_Label->SetText(fmt::format("{}{}", num, per ? "%" : ""));
    }
}

} // namespace plum
