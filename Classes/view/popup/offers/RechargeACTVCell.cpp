/*
 * Wraps one offer in a popup as large as the screen. Each create function has an init of its own,
 * which first runs the common init and then looks for something to show; if it finds nothing it
 * gives false and no popup comes about. For pack offers the best pack is chosen by kind, and the
 * pack then decides whether a native view or a script draws it. The destructor lets the game's
 * opening sequence go on after the greeting.
 */
#include "view/popup/offers/RechargeACTVCell.h"

#include "Ext/Everyday.h"
#include "controller/ActivityController.h"
#include "controller/LuaController.h"
#include "engine/director/Director.h"
#include "model/GlobalData.h"
#include "model/GoldExchangeItem.h"
#include "view/popup/DailyActive/NewPlayerQianDaoView.h"
#include "view/popup/events/DailyRwdView.h"
#include "view/popup/offers/GoldExchangeFirstPayCell.h"
#include "view/popup/offers/GoldExchangeSaleView.h"
#include "view/popup/offers/MonthCardPayCell.h"
#include "view/popup/offers/PackOffer.h"
#include "view/shapes/Sheets.h"

namespace
{
constexpr int greeting = 14;
constexpr int rapidGrowth = 20;
} // namespace

RechargeACTVCell* RechargeACTVCell::create(int kind)
{
    return createWith<RechargeACTVCell>(&RechargeACTVCell::initRechargeACTVCell, kind);
}

RechargeACTVCell* RechargeACTVCell::createMonthCard(int kind)
{
    return createWith<RechargeACTVCell>(&RechargeACTVCell::initMonthCard, kind);
}

RechargeACTVCell* RechargeACTVCell::createDailyRwd(int kind)
{
    return createWith<RechargeACTVCell>(&RechargeACTVCell::initDailyRwd, kind);
}

RechargeACTVCell* RechargeACTVCell::createDailyGuideRwd(int kind)
{
    return createWith<RechargeACTVCell>(&RechargeACTVCell::initDailyGuideRwd, kind);
}

/** Also where there was nothing to greet with. */
RechargeACTVCell::~RechargeACTVCell()
{
    if (m_kind == greeting)
        ActivityController::getInstance()->enterGameOpenView(1);
}

bool RechargeACTVCell::init(int kind)
{
    // Set before anything can fail, because the destructor reads it even when the init gives up.
    m_kind = kind;
    PopupBaseView::init();
    setIsHDPanel(true);
    setModelLayerOpacity(180);
    setContentSize(Director::shared()->getWinSize());
    return true;
}

/** In the middle. */
bool RechargeACTVCell::host(Node* view)
{
    // A view that could not be made counts as nothing to show, so callers can pass the result of a
    // create function straight in.
    if (!view)
        return false;
    view->setAnchorPoint({0.5f, 0.5f});
    view->setPosition(Director::shared()->getWinCentre());
    addChild(view);
    return true;
}

bool RechargeACTVCell::initRechargeACTVCell(int kind)
{
    if (!init(kind))
        return false;
    // Kind 20 takes a growth pack or nothing. The others look for a sale pack and then fall back
    // on a gold pack whose panel is there: kind 13 without a sale may still show gold, kind 20
    // without a growth pack gives null even while a sale runs.
    GoldExchangeItem* pack = kind == rapidGrowth ? bestPack(PackKind::rapidGrowth) : bestPack(PackKind::sale);
    if (pack)
        useSheets(this, {7});
    else if (kind != rapidGrowth)
        pack = bestPack(PackKind::goldWithPanel);
    if (!pack)
        return false;

    // Tested before the scripts, so this pack gets its native view even if a valid script exists
    // for it.
    if (pack->type == "3" && pack->popup_image == "new_recharge")
        return host(GoldExchangeFirstPayCell::create(pack, 1));
    LuaController* scripts = LuaController::getInstance();
    // Without a valid script the native sale view steps in. Otherwise the script builds its panel
    // directly in this popup, which then listens for store failures itself.
    if (!scripts->checkLuaValid(pack->popup_image, pack->md5, pack->type))
        return host(GoldExchangeSaleView::create(pack, GoldExchangeSaleView::popup));
    tellStoreFailures(this);
    scripts->showExchangeSale(this, pack);
    return true;
}

bool RechargeACTVCell::initMonthCard(int kind)
{
    if (!init(kind))
        return false;
    useSheets(this, {8});
    if (isHD())
        setScale(1.8f);
    // The first pack of type "5" in the list is taken, without a look at its end.
    for (auto& [id, pack] : GlobalData::shared()->goldExchangeItems)
        if (pack.type == "5")
            return host(MonthCardPayCell::create(&pack));
    return false;
}

bool RechargeACTVCell::initDailyRwd(int kind)
{
    constexpr int inPopup = 1;
    // Null both when the init fails and when there is no view; as the result it then turns into
    // false. The panel is added without host, so it keeps its own position.
    Node* panel = init(kind) ? DailyRwdView::create(inPopup) : nullptr;
    if (panel)
        addChild(panel);
    return panel;
}

bool RechargeACTVCell::initDailyGuideRwd(int kind)
{
    Node* panel = init(kind) ? NewPlayerQianDaoPopView::create() : nullptr;
    if (panel)
        addChild(panel);
    return panel;
}
