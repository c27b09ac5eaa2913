/*
 * Registers a forget step that removes the tip's shown key from the user defaults.
 */
#include "engine/files/UserDefaults.h"
#include "kit/Feature.h"
#include "view/titans/QBTitansTipView.h"

namespace
{
void forget()
{
    UserDefaults::shared()->remove(QBTitansTipView::shownKey);
}

const Feature::Added titans({.forget = forget});
} // namespace
