/*
 * Builds a balloon with one text about how a dragon regains forces or energy. describe() fills the
 * text from a table row chosen by kind, and init() sizes the balloon around the finished label, so
 * the text must be set before it is measured.
 */
#include "view/popup/TrainDragon/TipView.h"

#include "Ext/CCLoadSprite.h"
#include "Ext/CC_ITOA.h"
#include "Ext/GUI/CCLabelQJ.h"
#include "controller/LocalController.h"
#include "engine/base/ValueDict.h"
#include "engine/draw/NineSprite.h"
#include "model/TrainDragonInfo.h"
#include "view/popup/TrainDragon/DragonKind.h"

static std::string describe(int kind, const TrainDragonInfo& dragon)
{
    const ValueDict* row = rowOf(kind == TipView::forces ? "recovery_force" : "recovery_energy");
    const auto prop = [row](const char* key) { return std::to_string(row->getInt(key)); };
    // The revival time is in seconds and the text gets hours: 7200 becomes 2. A kind other than
    // forces or energy ends in an empty text.
    if (kind == TipView::forces)
        return localText(
            "180007", {prop("num"), prop("times"), CC_ITOA(DragonKind(dragon.itemid).revivalTime / 3600.0)});
    return kind == TipView::energy ? localText("180008", {prop("num"), prop("times")}) : "";
}

TipView* TipView::create(int kind, const TrainDragonInfo& dragon)
{
    return createWith<TipView>(static_cast<bool (TipView::*)(int, const TrainDragonInfo&)>(&TipView::init),
                               kind, dragon);
}

bool TipView::init(int kind, const TrainDragonInfo& dragon)
{
    NineSprite* balloon = CCLoadSprite::createScale9Sprite("ui_balloons.png");
    balloon->setAnchorPoint({0, 1});
    addChild(balloon);
    m_label = CCLabelQJ::create();
    m_label->setColor({188, 170, 142});
    m_label->setDimensions({360, 0});
    m_label->setAnchorPoint({0.5f, 0.5f});
    m_label->setString(describe(kind, dragon));
    addChild(m_label);
    const Size text = m_label->getShownSize();
    // The balloon hangs down from the origin, hence the negative y. A text of 360 by 60 gives a
    // balloon of 380 by 110 with the label centred at (190, -40), 15 above the middle.
    const Size size(text.width + 20, text.height + 50);
    balloon->setContentSize(size);
    m_label->setPosition(size.width / 2, -size.height / 2 + 15);
    return true;
}
