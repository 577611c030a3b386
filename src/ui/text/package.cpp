/*
 * Makes the language settings known as a kind of asset, and the text views, binders, timers and
 * text effects known as component types, all in one call.
 */
#include "ui/text/package.h"

#include "runtime/assets/componenttypes.h"
#include "ui/text/effects/countingnumbers.h"
#include "ui/text/effects/texteffects.h"
#include "ui/text/effects/textscroll.h"
#include "ui/text/effects/typewriter.h"
#include "ui/text/textbinder.h"
#include "ui/text/timers/timerbinders.h"

namespace Tavik {

void registerTexts() {
    // Files with this ending, such as LanguageSettings.languages.json, are read into the record
    // through its fields().
    Assets::addRecord<TavikLanguageSettings>(".languages.json");
    ComponentTypes::add<ZephSdfTextView, ZephSdfText, ZephText>();
    ComponentTypes::substitute<runtime::Label, ZephSdfTextView>();
    ComponentTypes::add<ViewTextBinder, ViewStatefulLocalizedTextBinder>();
    ComponentTypes::add<ViewTimerBinder, ViewScaledTimerBinder, ViewTimerImageFillBinder,
                        ViewTimerSlicedFilledImageBinder>();
    ComponentTypes::add<ViewTypeWriterBinder, ViewSdfTextTypeWriterBinder, SdfTextLoadingDotEffectBinder,
                        SdfTextCharacterScrollingMaskEffectBinder, ViewStatefulSdfTextMaterialBinder>();
    ComponentTypes::add<TextScrollBinder, CountingNumbers>();
}

}
