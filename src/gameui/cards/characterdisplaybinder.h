#pragma once
// Shows the grade and the level on a character's card; its other parts have binders of their own. A file may
// leave out any of these.
#include "core/schedule/cancel.h"
#include "gameui/icons/iconparts.h"
#include "ui/controls/lookbinders.h"
#include "ui/text/textbinder.h"

namespace Tavik {

struct CharacterRecord;

class CharacterDisplayBinder : public ViewBinder {
public:
    Ref<ViewStatefulImageBinder> characterBgState, itemRareFrame, gradePart, typePart;  // by the main grade
    Ref<ViewGraphicColorBinder> typeIconColor;
    Ref<SceneObject> subGradeParent;
    Ref<runtime::Label> subGradeText;
    Ref<ViewTextBinder> levelText;
    void fields(FieldList& f);

    void monitorProperties() override;

    void setRecord(const CharacterRecord& record);
    void setGrade(int grade);
    void setLevel(int level);
    void resetView();  // once in a frame

private:
    void setGradeAfterReset(int grade);

    int _resetFrame = -1;
    ZephEngine::TaskCancelAction _lateGrade;
};

}
