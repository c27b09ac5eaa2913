/*
 * Shows the first reward of one sign-in day in a small window: a picture in a frame, the name with
 * the amount, and for goods a description. The day is looked up in PortActController's
 * m_dailyRewards, and init refuses it before any layout is loaded if it has nothing to show.
 * Otherwise the layout comes first, because it binds the nodes that are filled afterwards.
 */
#include "view/popup/events/DailyRwdPop.h"

#include "Ext/CCCommonUtils.h"
#include "Ext/CCLoadSprite.h"
#include "Ext/Everyday.h"
#include "Ext/GUI/CCBLoadFile.h"
#include "Ext/GUI/CCLabelQJ.h"
#include "controller/LocalController.h"
#include "controller/PortActController.h"
#include "controller/RewardController.h"
#include "engine/base/ValueDict.h"
#include "engine/director/Director.h"
#include "engine/draw/Sprite.h"
#include "model/ToolInfo.h"
#include "view/shapes/Sheets.h"

DailyRwdPop* DailyRwdPop::create(int day)
{
    return createWith<DailyRwdPop>(&DailyRwdPop::init, day);
}

bool DailyRwdPop::init(int day)
{
    constexpr int iconSize = 90;
    const auto& days = PortActController::getInstance()->m_dailyRewards;
    const auto found = days.find(day);
    PopupBaseView::init();
    // The tests run from left to right, so the reward list is touched only once the day is known
    // to exist.
    if (found == days.end() || !found->second.reward || found->second.reward->count() == 0)
        return false;
    setIsHDPanel(true);
    useSheets(this, {11});
    loadLayout(this, "qiandaoTips", Director::shared()->getWinSize());

    const ValueDict* reward = CCCommonUtils::castDict(found->second.reward->first());
    const int type = reward->getInt("type");
    std::string picture;
    std::string name;
    std::string description;
    int amount = 0;
    // Goods keep their id and number inside "value". Other types have "num" on the reward itself
    // and get no description, so that label stays empty.
    if (type == RewardController::goods)
    {
        const ValueDict* item = reward->dict("value");
        const std::string id = item->getText("id");
        amount = item->getInt("num");
        picture = CCCommonUtils::getIcon(id);
        name = CCCommonUtils::getNameById(id);
        description = toolOf(item->getInt("id")).des;
    }
    else
    {
        amount = reward->getInt("num");
        picture = RewardController::getInstance()->getPicByType(type, 0);
        name = RewardController::getInstance()->getNameByType(type, 0);
    }
    // The day's multiple picks the frame: 2 gives "kuang2.png".
    m_bgNode->addChild(
        CCLoadSprite::createSprite(CCCommonUtils::format("kuang%d.png", found->second.multiple)));
    m_picNode->addChild(CCCommonUtils::setSpriteMaxSize(CCLoadSprite::createSprite(picture), iconSize, true));
    // A single piece shows the bare name, five show the name followed by "   X5".
    m_nameLabel->setString(amount > 1 ? name + "   X" + std::to_string(amount) : name);
    m_desLabel->setString(description.empty() ? "" : localText(description));
    closeBeside(this, m_touchNode);
    return true;
}

bool DailyRwdPop::onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node)
{
    return bindMembers(this, target, name, node)
        .MEMBERS(m_touchNode, m_bgNode, m_picNode, m_nameLabel, m_desLabel);
}
