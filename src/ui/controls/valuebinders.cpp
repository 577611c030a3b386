/*
 * Connects toggles, sliders and drop-downs to their elements in both directions. monitorProperties
 * sends element values to the control, as far as the flags allow; onStarted begins the reports
 * back, once the base class has started.
 */
#include "ui/controls/valuebinders.h"

namespace Tavik {

using runtime::Slider;

void ViewValueBinder::unMonitorAllProperties() {
    ViewSelectableBinder::unMonitorAllProperties();
    // The listener calls back into this binder, so it goes together with the monitored properties.
    _reports.unregister();
}

// ---- toggles

void ViewToggleBinder::fields(FieldList& f) {
    ViewValueBinder::fields(f);
    f("myToggle", myToggle)("canChangeValue", canChangeValue);
}

void ViewToggleBinder::onCreated() {
    ViewValueBinder::onCreated();
    takeOwn(myToggle);
}

void ViewToggleBinder::onStarted() {
    ViewValueBinder::onStarted();
    // The listener holds the name as a view, so the name must outlive it, as a literal does. A
    // binder has room for one such registration.
    if (myToggle) report("toggle", myToggle->changed, myToggle->isOn());
}

void ViewToggleBinder::monitorProperties() {
    ViewValueBinder::monitorProperties();
    if (!canChangeValue) return;
    monitor<bool>("value", [this](bool value) {
        if (isThere(myToggle, "Toggle")) myToggle->setOn(value);
    });
}

// ---- sliders

void ViewSliderBinder::fields(FieldList& f) {
    ViewValueBinder::fields(f);
    f("mySlider", mySlider)("canChangeMinMax", canChangeMinMax)("canChangeCurrent", canChangeCurrent);
}

void ViewSliderBinder::onCreated() {
    ViewValueBinder::onCreated();
    takeOwn(mySlider);
}

void ViewSliderBinder::onStarted() {
    ViewValueBinder::onStarted();
    if (mySlider) report("sliderCallback", mySlider->changed, mySlider->value());
}

void ViewSliderBinder::monitorProperties() {
    ViewValueBinder::monitorProperties();
    // One helper serves three setters. It captures the member function by value, since the
    // callback outlives the call to follow.
    auto follow = [this](std::string_view name, void (Slider::*set)(float)) {
        monitor<float>(name, [this, set](float value) {
            if (isThere(mySlider, "Slider")) ((*mySlider).*set)(value);
        });
    };
    if (canChangeMinMax) {
        follow("min", &Slider::setMin);
        follow("max", &Slider::setMax);
    }
    if (canChangeCurrent) follow("value", &Slider::setValue);
}

// ---- drop-downs

void ViewDropdownBinder::fields(FieldList& f) {
    ViewValueBinder::fields(f);
    f("myDropdown", myDropdown)("canChangeOptions", canChangeOptions)("canSelectOption", canSelectOption);
}

void ViewDropdownBinder::onCreated() {
    ViewValueBinder::onCreated();
    takeOwn(myDropdown);
}

void ViewDropdownBinder::onStarted() {
    ViewValueBinder::onStarted();
    if (myDropdown) report("popupListIndexCallback", myDropdown->changed, myDropdown->value());
}

void ViewDropdownBinder::monitorProperties() {
    ViewValueBinder::monitorProperties();
    // Calls through this pointer are virtual, so a subclass that overrides changeOptions gets the
    // options without monitoring them again.
    if (canChangeOptions) monitor("popupListOptions", &ViewDropdownBinder::changeOptions);
    if (!canSelectOption) return;
    monitor<int>("popupListIndex", [this](int index) {
        if (isThere(myDropdown, "Dropdown")) myDropdown->setValue(index);
    });
}

void ViewDropdownBinder::changeOptions(const std::vector<std::string>& options) {
    // This only adds; ViewTextDropdownBinder empties the list before it comes here, or the old
    // options would stay.
    if (isThere(myDropdown, "Dropdown")) myDropdown->addOptions(options);
}

}
