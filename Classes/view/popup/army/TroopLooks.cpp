#include "view/popup/army/TroopLooks.h"

#include "Ext/CCCommonUtils.h"
#include "Ext/CCLoadSprite.h"
#include "Ext/Everyday.h"
#include "controller/LocalController.h"
#include "controller/ParticleController.h"
#include "engine/base/Log.h"
#include "engine/control/Button.h"
#include "engine/draw/NineSprite.h"
#include "engine/text/Alignment.h"
#include "model/ArmyInfo.h"
#include "view/popup/dialogs/TipsNewView.h"

void setDetailBtnSkin(Button* button, const ArmyInfo& kind)
{
    if (!button)
        return;
    const std::string icon = kind.getAttrIcon(button->getTag());
    LOG_INFO("iconName:%s", icon.c_str());
    button->setVisible(!icon.empty());
    if (icon.empty())
        return;
    for (const unsigned state : {ControlState::normal, ControlState::highlighted})
        button->setBackgroundSpriteForState(CCLoadSprite::createScale9Sprite(icon + ".png"), state);
}

void explainFeature(RefObject* button, const ArmyInfo& kind)
{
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
    for (int flame = 2; holder && flame <= 6; ++flame)
    {
        Node* fire =
            ParticleController::createParticle(CCCommonUtils::format("%s_%d", "WeaponsFire_Wood", flame));
        if (!fire)
            continue;
        fire->setPosition(place);
        holder->addChild(fire);
    }
}
