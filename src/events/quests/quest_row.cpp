#include "events/quests/quest_row.h"

#include "engine/base/event.h"
#include "engine/graphics/image.h"
#include "engine/graphics/label.h"
#include "engine/ui/slider.h"
#include "events/quests/quest.h"
#include "events/quests/quest_description.h"

namespace plum {

REGISTER_COMPONENT(QuestUIView);

void QuestUIView::SetupWithQuest(const Quest& quest, int row, RowAction onClaim, RowAction onRefresh) {
    index = row;
    claim = std::move(onClaim);
    refresh = std::move(onRefresh);

    const QuestDescription description = GetQuestDescription(quest);
    icon->sprite = quest.GetConfig().icon;
    descriptionText->SetText(description.text);
    rewardText->SetText(fmt::format("x{}", quest.GetConfig().rewardGemCount));
    progress->SetValue(quest.Progress());
    progressText->SetText(fmt::format("{}/{}", description.currentCount, description.targetCount));

    changeButton->SetActive(!quest.IsCompleted());
    claimButton->SetActive(quest.IsCompleted());
    claimableLook->SetActive(quest.IsCompleted());
    claimedLook->SetActive(false);
    tick->SetActive(false);
    if (quest.claimed) {
        OnQuestClaimed();
    }
}

void QuestUIView::OnQuestClaimed() {
    changeButton->SetActive(false);
    claimButton->SetActive(false);
    claimableLook->SetActive(false);
    claimedLook->SetActive(true);
    tick->SetActive(true);
}

void QuestUIView::ClaimPressed() {
    Invoke(claim, index);
}

void QuestUIView::ChangePressed() {
    Invoke(refresh, index);
}

} // namespace plum
