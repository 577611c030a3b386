#pragma once
// Shows properties as parts of the text beside it: each name in braces stands for one, as in "Lv {level}".
// They are texts or LocalizationKeys, never numbers. A text without braces is left alone.
//
// With `canChangeText`, "text" takes the place of the whole: as the new template where the binder began with
// one, else as it stands.
#include "ui/graphics/stateful.h"
#include "ui/text/texttemplate.h"
#include "ui/text/zephtext.h"

namespace Tavik {

class ViewTextBinder final : public ViewBinder {
public:
    Ref<IZephText> myText;
    bool isTemplate = true, canChangeText = false;
    void fields(FieldList& f);

    std::string getText() const { return myText ? myText->text() : ""; }
    void setText(const std::string& text);
    void changeText(const std::string& text) { setText(text); }
    void changeTemplate(const std::string& text);
    void changeValue(const std::string& value) { isTemplate ? changeTemplate(value) : setText(value); }
    std::vector<std::string> variableNames() const;  // of its template

    void onCreated() override { takeOwn(myText); }
    void onStarted() override;
    void monitorProperties() override;
    void unMonitorAllProperties() override;

private:
    struct Variable {
        std::string name;
        int slot;
    };
    void parseVariables(const std::string& text);
    void monitorVariable(const Variable& variable);
    void reMonitorAllVariable();
    void unMonitorAllVariables() { _monitors.unregister(); }
    void writeTemplate() { setText(TextTemplateHelper::writeTemplate(_template)); }

    TextTemplateHelper::Template _template;
    std::vector<Variable> _variables;
    RegistrationGroup _monitors;
};

// "state" chooses the key of the text: {"texts": {"locked, hidden": "mission_locked"}}. An unlisted state
// shows nothing.
class ViewStatefulLocalizedTextBinder : public ViewStatefulBase<std::string> {
public:
    OrderedMap<std::string, std::string> texts;
    void fields(FieldList& f);
    void onCreated() override;
    void localize(const Language& language = {});

private:
    StateDict generateStateDict() override { return tableOf(texts); }
    void doChangeState(const std::string& state) override;

    Ref<IZephText> _text;
    std::string _currentKey;
};

}
