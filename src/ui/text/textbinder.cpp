/*
 * Fills texts from properties, either by a template with named slots or by a key chosen by state.
 * For a template, the text is parsed into pieces, each variable is watched, and every new value
 * goes into its slot before the whole is joined and written. Stopping the monitoring drops these
 * watches but keeps template and variables, so they can be taken up again. The binder by state
 * writes its text anew when the state or the language changes.
 */
#include "ui/text/textbinder.h"

#include "ui/text/languagemanager.h"

namespace Tavik {

void ViewTextBinder::fields(FieldList& f) {
    ViewBinder::fields(f);
    f("myText", myText)("isTemplate", isTemplate)("canChangeText", canChangeText);
}

void ViewTextBinder::onStarted() {
    findScope();
    if (isTemplate) {
        if (!getText().empty()) changeTemplate(getText());
        // A text without names turns the template off, so later values of "text" are written as
        // they stand, braces included.
        isTemplate = !_variables.empty();
    }
    monitorProperties();
}

void ViewTextBinder::monitorProperties() {
    // At the start changeTemplate has already set up the watches; the check keeps them from being
    // doubled.
    if (_monitors.size() == 0) reMonitorAllVariable();  // after a pause
    ViewBinder::monitorProperties();
    if (canChangeText) monitor("text", &ViewTextBinder::changeValue);
}

void ViewTextBinder::unMonitorAllProperties() {
    unMonitorAllVariables();
    ViewBinder::unMonitorAllProperties();
}

void ViewTextBinder::setText(const std::string& text) {
    takeOwn(myText);
    if (!myText) return LogUtil::logError("Text is Null at SceneObject: " + object().name);
    myText->setText(text);
}

void ViewTextBinder::changeTemplate(const std::string& text) {
    // The old watches write to slot numbers of the old template, so they must end before the
    // pieces are replaced.
    unMonitorAllVariables();
    parseVariables(text);
    reMonitorAllVariable();
    writeTemplate();
}

void ViewTextBinder::parseVariables(const std::string& text) {
    _variables.clear();
    TextTemplateHelper::parseVariables(text, _template, [this](const std::string& name, int slot) {
        _variables.push_back({name, slot});
    });
}

std::vector<std::string> ViewTextBinder::variableNames() const {
    std::vector<std::string> names;
    for (auto& variable : _variables) names.push_back(variable.name);
    return names;
}

void ViewTextBinder::reMonitorAllVariable() {
    // Goes through a copy, so that the loop holds even if a listener replaces the variables while
    // it runs.
    for (auto& variable : std::vector(_variables)) monitorVariable(variable);
}

void ViewTextBinder::monitorVariable(const Variable& variable) {
    // A name that occurs twice has two entries, and so two watches, each filling its own slot.
    _monitors += watch(variable.name, [this, variable](const IUIProperty& entry) {
        std::string& slot = _template.at(variable.slot);
        if (auto* text = entry.value<std::string>()) {
            slot = *text;
        } else if (auto* key = entry.value<LocalizationKey>()) {
            slot = key->localized();
        } else {
            LogUtil::logError("Null value passed to Variable: " + variable.name);
            slot.clear();
        }
        writeTemplate();
    });
}

// ---- by state

void ViewStatefulLocalizedTextBinder::fields(FieldList& f) {
    ViewBinder::fields(f);
    f("texts", texts);
}

void ViewStatefulLocalizedTextBinder::onCreated() {
    ViewStatefulBase::onCreated();
    // Must come before follow, which calls localize at once.
    takeOwn(_text);
    listening += LanguageManager::follow({this, &ViewStatefulLocalizedTextBinder::localize});
}

void ViewStatefulLocalizedTextBinder::doChangeState(const std::string& state) {
    if (auto* key = lookOf(state)) {
        _currentKey = *key;
        localize();
    } else if (_text) {
        _text->setText("");
    }
}

void ViewStatefulLocalizedTextBinder::localize(const Language&) {
    LocalizationKey key{_currentKey};
    if (key.hasValue() && _text) showLocalized(*_text, object(), key.localized());
}

}
