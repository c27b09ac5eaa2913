/*
 * Dresses the feature buttons of a soldier or trap kind, opens the tip for a pressed one, and adds
 * a fire effect. The button's tag picks the feature in both cases, so it has to be set before
 * either function is called.
 */
#include "view/popup/army/TroopLooks.h"

#include "Ext/CCLoadSprite.h"
#include "Ext/Everyday.h"
#include "controller/LocalController.h"
#include "engine/base/Log.h"
#include "engine/control/Button.h"
#include "engine/draw/NineSprite.h"
#include "engine/text/Alignment.h"
#include "model/ArmyInfo.h"
#include "view/popup/dialogs/TipsNewView.h"
#include "view/shapes/Particles.h"

void setDetailBtnSkin(Button* button, const ArmyInfo& kind)
{
    if (!button)
        return;
    const std::string icon = kind.getAttrIcon(button->getTag());
    LOG_INFO("iconName:%s", icon.c_str());
    // Set both ways, so a button hidden for one kind comes back when it is reused for another that
    // has the icon.
    button->setVisible(!icon.empty());
    if (icon.empty())
        return;
    for (const unsigned state : {ControlState::normal, ControlState::highlighted})
        button->setBackgroundSpriteForState(CCLoadSprite::createScale9Sprite(icon + ".png"), state);
}

void explainFeature(RefObject* button, const ArmyInfo& kind)
{
    // The cast also yields null for a null sender, so one check covers both.
    const auto* pressed = dynamic_cast<Node*>(button);
    if (!pressed)
        return;
    std::vector<std::string> texts;
    kind.getAttrDesc(pressed->getTag(), texts);
    openPopup(TipsNewView::create(localText(texts[0]), localText(texts[1]),
                                  static_cast<int>(HorizontalAlignment::center), 0, 0));
}

void addWorkshopFire(Node* holder, const Point& place)
{
    addParticles(holder,
                 {"WeaponsFire_Wood_2", "WeaponsFire_Wood_3", "WeaponsFire_Wood_4", "WeaponsFire_Wood_5",
                  "WeaponsFire_Wood_6"},
                 place);
}
