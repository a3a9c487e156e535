/*
 * Draws the chapters of the quest table as points on a map and reports the field of a tapped one.
 * The first DoInvalidate collects the chapters and selects the field of the main quest; then the
 * grid's data comes from count() and Set(), which read that list. A tap goes from the point
 * through its callback to OnPointSelected, which stores the field, tells the owner and redraws.
 */
#include "client/hud/quests/QuestWorldMapWidget.h"

#include <algorithm>

#include "client/texts/FieldDescTool.h"
#include "client/ui/windows/Window.h"
#include "client/widgets/buttons/ContentsButton.h"
#include "data/quests/QuestChapterTable.h"

namespace game {

AUTHORED(QuestWorldMapPoint, WidgetBase, selected, tmp_areaname)
AUTHORED(QuestWorldMapWidget, WidgetBase, rows<QuestWorldMapPoint>(grid))

// --- A point ---

void QuestWorldMapPoint::onCreate() {
    GUIHelper::AddButtonHandler(object(), [this] { OnClick(); });
}
void QuestWorldMapPoint::OnClick() {
    if (callback) callback(*this);
}
void QuestWorldMapPoint::init(const QuestChapterData& shown) {
    // Keeps a pointer to the table's row, not a copy. It is null before this call, so fieldId()
    // and num() may be used only afterwards.
    chapter_ = &shown;
    tmp_areaname->setText(FieldDescTool::buildFieldName(fieldId()));
}
const std::string& QuestWorldMapPoint::fieldId() const {
    return chapter_->fieldId.get();
}
int32_t QuestWorldMapPoint::num() const {
    return chapter_->id;
}

// --- The map ---

static std::vector<const QuestChapterData*> chaptersInOrder() {
    std::vector<const QuestChapterData*> chapters;
    for (const QuestChapterData* const each : Data::QuestChapterTable()->GetAll()) chapters.push_back(each);
    std::ranges::sort(chapters, {}, &QuestChapterData::id);
    return chapters;
}

// Where the player's story goes on now; empty for nowhere.
static std::string fieldOfStory() {
    const auto quest = mine().quest.mainQuest();
    const QuestData* const story = quest ? quest->data() : nullptr;
    const QuestChapterData* const present = story ? Data::QuestChapterTable()->Get(story->chapter) : nullptr;
    return present ? present->fieldId.get() : std::string();
}

void QuestWorldMapWidget::DoInvalidate() {
    // Done once, so that a later redraw does not put the story's field in place of the one the
    // player tapped.
    if (!chapters_) {
        chapters_ = chaptersInOrder();
        selectedFieldId_ = fieldOfStory();
    }
    grid->SetData(this, true);
}

void QuestWorldMapWidget::Set(int32_t idx, SceneObject& obj, bool) {
    auto* const point = obj.get<QuestWorldMapPoint>();
    setPoint(*point, *(*chapters_)[static_cast<std::size_t>(idx)]);
    // Points are matched by field, not by chapter: two chapters in the same field are both marked.
    point->selected->setActive(!selectedFieldId_.empty() && point->fieldId() == selectedFieldId_);
}

void QuestWorldMapWidget::setPoint(QuestWorldMapPoint& point, const QuestChapterData& chapter) {
    point.init(chapter);
    point.callback = [this](const QuestWorldMapPoint& tapped) { OnPointSelected(tapped); };
    auto* const button = point.object()->get<ContentsButton>();
    // A point may come without this button; it then has no lock to check.
    if (!button) return;
    button->questCategory = QuestCategory::NotUse;
    button->contentType = ContentTypeUtil::GetContentTypeByQuestChapter(chapter.id);
    button->check();
}

void QuestWorldMapWidget::OnPointSelected(const QuestWorldMapPoint& point) {
    // Stored before the owner is told, so that its callback already reads the new field from
    // selectedFieldId().
    selectedFieldId_ = point.fieldId();
    if (onPointSelected) onPointSelected(selectedFieldId_);
    Invalidate();
}

} // namespace game
