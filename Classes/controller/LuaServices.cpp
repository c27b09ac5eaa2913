/*
 * Gives scripts their access to the game: bind lists the functions they may call, and the methods
 * below hand the work to the controllers, views and helpers that do it. The table is registered
 * while static objects are set up, and bind then needs a Lua state from the engine. The methods
 * keep no state of their own; much of what they do is converting arguments, such as ids that come
 * as text. Those that add pictures to a node do nothing when the node is null, and a picture that
 * cannot be created is skipped.
 */
#include "Ext/CCCommonUtils.h"
#include "Ext/CCLoadSprite.h"
#include "Ext/CCSafeNotificationCenter.h"
#include "Ext/CC_ITOA.h"
#include "Ext/Everyday.h"
#include "Ext/QJSkeletonDataManager.h"
#include "Ext/Utf8Utils.h"
#include "controller/EquipmentController.h"
#include "controller/LocalController.h"
#include "controller/LuaController.h"
#include "controller/ParticleController.h"
#include "controller/PayController.h"
#include "controller/PopupViewController.h"
#include "controller/RewardController.h"
#include "controller/SoundController.h"
#include "controller/ToolController.h"
#include "engine/base/BoxedValue.h"
#include "engine/control/ControlEvent.h"
#include "engine/draw/Sprite.h"
#include "engine/script/ScriptBinding.h"
#include "engine/script/ScriptEngine.h"
#include "engine/skeleton/SkeletonAnimation.h"
#include "engine/text/SystemLabel.h"
#include "model/GlobalData.h"
#include "view/guiExt/ButtonLightEffect.h"
#include "view/popup/dialogs/TipsView.h"
#include "view/popup/events/ActivityScriptedViews.h"
#include "view/popup/hud/UIComponent.h"
#include "view/popup/offers/GoldExchangeAdvertisingView.h"
#include "view/popup/offers/GoldExchangeMoreListView.h"
#include "view/popup/store/StoreView.h"

// What scripts can call, and the table by which they find it.

template <>
inline constexpr const char* scriptType<LuaController> = "LuaController";

namespace
{
using Text = const std::string&;

/** `LuaController:getLang(key)` on the class, `LuaController:getInstance():sendCMD(key, dict)` on the object.
 */
void bind(lua_State* state)
{
    // The quoted names are what scripts call, so changing one breaks scripts although the code
    // still compiles. The lambdas for callPaymentToFriend, callPayment and toSelectUser fetch the
    // instance themselves, so a script need not pass the object. showTipsView has a lambda so that
    // a script may leave out the alignment, which then is 1.
    ScriptClass<LuaController>(state, "")
        .add<&LuaController::getInstance>("getInstance")
        .add<&LuaController::doResourceByCommonIndex>("doResourceByCommonIndex")
        .add<&LuaController::getResourceNameByType>("getResourceNameByType")
        .add<&LuaController::createParticleForLua>("createParticleForLua")
        .add<&LuaController::getLang>("getLang")
        .add<&LuaController::getLang1>("getLang1")
        .add<&LuaController::getDollarString>("getDollarString")
        .add<&LuaController::getCMDLang>("getCMDLang")
        .add<&LuaController::addButtonLight>("addButtonLight")
        .add<&LuaController::addItemIcon>("addItemIcon")
        .add<&LuaController::addIconByType>("addIconByType")
        .add<&LuaController::getWorldTime>("getWorldTime")
        .add<&LuaController::getSECLang>("getSECLang")
        .add("callPaymentToFriend", [](std::string& packId, Text uid, Text name)
             { LuaController::getInstance()->callPaymentToFriend(packId, uid, name); })
        .add("callPayment", [](std::string& packId) { LuaController::getInstance()->callPayment(packId); })
        .add<&LuaController::removeAllPopup>("removeAllPopup")
        .add<&LuaController::showDetailPopup>("showDetailPopup")
        .add<&LuaController::checkSkeletonFile>("checkSkeletonFile")
        .add<&LuaController::addSkeletonAnimation>("addSkeletonAnimation")
        .add<&LuaController::getStringLength>("getStringLength")
        .add<&LuaController::getUTF8SubString>("getUTF8SubString")
        .add("toSelectUser", [](Text packId, bool closeAll, int backTo)
             { LuaController::getInstance()->toSelectUser(packId, closeAll, backTo); })
        .add<&LuaController::getPlatform>("getPlatform")
        .add<&LuaController::getLanguage>("getLanguage")
        .add<&LuaController::getSaleViewContainer>("getSaleViewContainer")
        .add<&LuaController::getAdvCellContainer>("getAdvCellContainer")
        .add<&LuaController::getAdvCell>("getAdvCell")
        .add<&LuaController::getIconContainer>("getIconContainer")
        .add<&LuaController::closeChatNotice>("closeChatNotice")
        .add<&LuaController::sendCMD>("sendCMD")
        .add<&LuaController::backCMD>("backCMD")
        .add<&LuaController::getCMDParams>("getCMDParams")
        .add<&LuaController::getChatNoticeContainer>("getChatNoticeContainer")
        .add<&LuaController::removeLastPopup>("removeLastPopup")
        .add<&LuaController::getTimeStamp>("getTimeStamp")
        .add<&LuaController::playEffects>("playEffects")
        .add<&LuaController::setTitleName>("setTitleName")
        .add<&LuaController::getActExcData>("getActExcData")
        .add<&LuaController::showActRwdViewByActId>("showActRwdViewByActId")
        .add<&LuaController::createGoodsIcon>("createGoodsIcon")
        .add<&LuaController::removeAllPopupView>("removeAllPopupView")
        .add<&LuaController::openBagView>("openBagView")
        .add<&LuaController::getGoodsInfo>("getGoodsInfo")
        .add<&LuaController::getObjectType>("getObjectType")
        .add<&LuaController::retReward>("retReward")
        .add<&LuaController::flyHint>("flyHint")
        .add("showTipsView", [](Text text, std::optional<int> alignment)
             { LuaController::showTipsView(text, alignment.value_or(1)); })
        .add<&LuaController::isIosAndroidPad>("isIosAndroidPad");
}

// Runs during the setup of static objects, in no fixed order with those of other source files, so
// addBinding must not need them to be ready. The comma drops its result and yields the value that
// bound is initialised with.
[[maybe_unused]] const bool bound = (ScriptEngine::addBinding(bind), true);

void addFitted(Node* node, Sprite* picture, int size, const Point& place)
{
    // A picture that could not be created is left out, so callers can pass the result of
    // createSprite unchecked. The node is not checked here; callers do that first.
    if (!picture)
        return;
    CCCommonUtils::setSpriteMaxSize(picture, size, true);
    picture->setPosition(place);
    node->addChild(picture);
}

constexpr int resourceQuality = 2;

/** Items have the ids above the types of resources. */
bool isItem(int id)
{
    // So 9 is still a resource and 10 is the first item.
    return id > 9;
}

std::string addGoods(Node* node, int itemId, int size)
{
    // The icon gets a square of the given size on the node. The item's name is returned so that
    // the callers can put it into their label.
    const auto side = static_cast<float>(size);
    CCCommonUtils::createGoodsIcon(itemId, node, {side, side});
    return toolOf(itemId).getName();
}
} // namespace

// Texts and numbers

std::string LuaController::getLang(std::string& key)
{
    return localText(key);
}

std::string LuaController::getLang1(std::string& key, std::string& argument)
{
    return localText(key, {argument});
}

std::string LuaController::getResourceNameByType(int type)
{
    return CCCommonUtils::getResourceNameByType(type);
}

std::string LuaController::getDollarString(std::string& dollar, std::string& productId)
{
    return PayController::getInstance()->getDollarText(dollar, productId);
}

std::string LuaController::getCMDLang(std::string& number)
{
    // Scripts pass this number as text, unlike the seconds of getSECLang, so it is converted
    // before it is formatted.
    return CC_CMDITOA(wholeOf(number));
}

std::string LuaController::getSECLang(int seconds)
{
    return CC_SECTOA(seconds);
}

int LuaController::getStringLength(std::string& text)
{
    return Utf8Utils::strlen(text.c_str());
}

std::string LuaController::getUTF8SubString(std::string& text, int first, int last)
{
    // Scripts name the first and the last character, both included, while subStrByUtf8 takes a
    // count: 2 to 4 gives 4 - 2 + 1 = 3 characters.
    return CCCommonUtils::subStrByUtf8(text, first, last - first + 1);
}

std::string LuaController::getObjectType(RefObject* object)
{
    // A null object passes through the checks, as dynamic_cast of null is null, and ends as
    // "NULL". Scalars other than texts and integers end as "NULL" too, so this answer alone does
    // not tell a script that there is no object.
    const BoxedValue* scalar = object ? object->asScalar() : nullptr;
    if (scalar && scalar->getKind() == BoxedValue::Kind::text)
        return "Text";
    if (dynamic_cast<ValueArray*>(object))
        return scriptType<ValueArray>;
    if (dynamic_cast<ValueDict*>(object))
        return scriptType<ValueDict>;
    return scalar && scalar->getKind() == BoxedValue::Kind::integer ? "Integer" : "NULL";
}

// Time, platform, language

int LuaController::getWorldTime()
{
    return worldTime();
}

int LuaController::getTimeStamp()
{
    return serverTime();
}

std::string LuaController::getPlatform()
{
    return GlobalData::shared()->publishChannel;
}

std::string LuaController::getLanguage()
{
    return LocalController::shared()->getLanguageFileName();
}

bool LuaController::isIosAndroidPad()
{
    // Answers by isHD() alone, without asking for the platform.
    return isHD();
}

// Pictures, effects and sounds

void LuaController::doResourceByCommonIndex(int index, bool load)
{
    CCLoadSprite::doResourceByCommonIndex(index, load);
}

ParticleSystem* LuaController::createParticleForLua(const std::string& name)
{
    return ParticleController::createParticleForLua(name);
}

void LuaController::playEffects(const std::string& name)
{
    SoundController::sharedSound()->playEffects(name);
}

bool LuaController::checkSkeletonFile(const std::string& name)
{
    // Both files are needed: "hero" asks for skeleton/hero.atlas and skeleton/hero.json.
    const std::string file = "skeleton/" + name;
    return getInstance()->hasScriptFile(file + ".atlas") && getInstance()->hasScriptFile(file + ".json");
}

void LuaController::addSkeletonAnimation(Node* node, const std::string& dataFile,
                                         const std::string& atlasFile, const std::string& animation,
                                         float scale)
{
    // The node is checked first, so nothing is loaded when there is nowhere to show it.
    SkeletonData* data =
        node ? QJSkeletonDataManager::shared()->getSkeletonData(dataFile, atlasFile, scale) : nullptr;
    // Missing data ends the call silently; a script can ask checkSkeletonFile beforehand.
    if (!data)
        return;
    SkeletonAnimation* skeleton = SkeletonAnimation::create(data);
    node->addChild(skeleton);
    // Plays on track 0 and repeats.
    skeleton->setAnimation(0, animation, true);
}

void LuaController::addButtonLight(Node* node)
{
    // The light becomes a sibling of the node, not its child, so a node without a parent cannot
    // have one. Position and size are taken once and later changes of the node are not followed.
    // Each call adds another light.
    if (!node || !node->getParent())
        return;
    Node* place = Node::create();
    place->setPosition(node->getPosition());
    node->getParent()->addChild(place);
    place->addChild(ButtonLightEffect::create(node->getContentSize()));
}

void LuaController::addItemIcon(Node* node, std::string& id, SystemLabel* label)
{
    if (!node)
        return;
    constexpr int groundSize = 127;
    constexpr int iconSize = 120;
    const int type = wholeOf(id);
    std::string name;
    // Id 5 is a resource and gets a ground of 127 with an icon of 120 on it; id 200 is an item,
    // for which addGoods makes one icon of 127.
    if (isItem(type))
        name = addGoods(node, type, groundSize);
    else
    {
        const Point middle = Point(node->getContentSize().width, node->getContentSize().height) / 2;
        // The ground is added first so that the icon is drawn over it.
        addFitted(node, CCLoadSprite::createSprite(CCCommonUtils::getToolBgByColor(resourceQuality)),
                  groundSize, middle);
        addFitted(node, CCLoadSprite::createSprite(CCCommonUtils::getResourceIconByType(type), true),
                  iconSize, middle);
        name = getResourceNameByType(type);
    }
    if (label)
        label->setString(name);
}

void LuaController::addIconByType(Node* node, std::string& id, SystemLabel* label, int kind, int size)
{
    // These numbers are what scripts pass as kind, so they must not change. Another kind adds no
    // picture and sets the label to an empty text.
    enum
    {
        goods = 0,
        equipment = 1
    };
    if (!node)
        return;
    const int number = wholeOf(id);
    // For size 100 the ground is fitted to 110 and placed at 55, 55, while the icon is fitted to
    // 100 and placed at 50, 50.
    const int groundSize = size + 10;
    const auto put = [&](const std::string& ground, Sprite* icon)
    {
        // Dividing by 2.f keeps the half of odd sizes: 55 gives 27.5 and not 27.
        const auto middle = [](int side) { return Point(side / 2.f, side / 2.f); };
        addFitted(node, CCLoadSprite::createSprite(ground), groundSize, middle(groundSize));
        addFitted(node, icon, size, middle(size));
    };
    std::string name;
    if (kind == goods && isItem(number))
        name = addGoods(node, number, groundSize);
    else if (kind == goods)
    {
        put(CCCommonUtils::getToolBgByColor(resourceQuality),
            CCLoadSprite::createSprite(CCCommonUtils::getResourceIconByType(number), true));
        name = getResourceNameByType(number);
    }
    else if (kind == equipment)
    {
        // The ground takes its colour from the piece of equipment, whereas resources use the fixed
        // resourceQuality.
        const EquipmentInfo& piece = EquipmentController::getInstance()->getKind(number);
        put(CCCommonUtils::getToolBgByColor(piece.color),
            CCLoadSprite::createSprite(CCCommonUtils::getIcon(id), true, CCLoadSpriteType::equipment));
        name = localText(piece.name);
    }
    if (label)
        label->setString(name);
}

Sprite* LuaController::createGoodsIcon(std::string& id, int size)
{
    Sprite* icon = CCLoadSprite::createSprite(CCCommonUtils::getIcon(id), true, CCLoadSpriteType::goods);
    // The script gets the sprite unattached and has to add it to a node itself; null means that
    // the picture could not be created.
    return icon ? CCCommonUtils::setSpriteMaxSize(icon, size, true) : nullptr;
}

ValueDict* LuaController::getGoodsInfo(std::string& id)
{
    auto& goods = ToolController::getInstance()->m_toolInfos;
    // Looking up with find keeps an unknown id from creating an entry in the shared m_toolInfos.
    // The script gets null for such an id.
    const auto found = goods.find(wholeOf(id));
    return found == goods.end() ? nullptr : found->second.toDic();
}

// Popups and the head-up display

void LuaController::removeAllPopup()
{
    // Does the same as removeAllPopupView. Both names are bound for scripts, so both have to stay.
    PopupViewController::getInstance()->removeAllPopupView();
}

void LuaController::removeAllPopupView()
{
    PopupViewController::getInstance()->removeAllPopupView();
}

void LuaController::removeLastPopup()
{
    PopupViewController::getInstance()->removeLastPopupView();
}

void LuaController::showTipsView(const std::string& text, int alignment)
{
    openPopup(TipsView::create(text, alignment));
}

void LuaController::showActRwdViewByActId(const std::string& id)
{
    openPopup(ActivityRwdView::createByActId(id));
}

void LuaController::showDetailPopup(std::string& packId)
{
    // The pack's id comes as text. Once the list has been opened, the message asks the advertising
    // view to stop scrolling.
    openPopup(GoldExchangeMoreListView::create(wholeOf(packId)));
    post(GoldExchangeAdvertisingView::stopScrolling);
}

void LuaController::openBagView(int kind)
{
    constexpr int bag = 0;
    StoreView* store = StoreView::create(StoreView::bagIfFilled, StoreView::warItems);
    if (!store)
        return;
    // Chooses the page by calling the button's handler as a tap would, before the panel is opened.
    // Kind 0 leads to the bag, other numbers lead to the store.
    if (kind == bag)
        store->onClickBagBtn(nullptr, ControlEvent::touchUpInside);
    else
        store->onClickStoreBtn(nullptr, ControlEvent::touchUpInside);
    openPanel(store);
}

void LuaController::setTitleName(const std::string& title)
{
    // The colour is fixed here; scripts choose just the text.
    UIComponent::getInstance()->setPopupTitleName(title, {225, 207, 164});
}

void LuaController::flyHint(const std::string& icon, const std::string& title, const std::string& text)
{
    CCCommonUtils::flyHint(icon, title, text, 2);
}

std::string LuaController::retReward(ValueArray* rewards)
{
    return RewardController::getInstance()->retReward(rewards, true);
}
