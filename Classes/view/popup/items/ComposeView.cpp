/*
 * Lets the player put an item together from its materials, and shows how many of each are owned
 * and needed. The recipe fills m_materials, which then carries the place and the count label of
 * each slot for later updates and flashes. A tap on the fuse button sends the request if nothing
 * is short; success starts a timed run of effects, at whose end the counts are read again. The two
 * effect nodes are made anew for each run.
 */
#include "view/popup/items/ComposeView.h"

#include "Ext/CCCommonUtils.h"
#include "Ext/CCLoadSprite.h"
#include "Ext/CC_ITOA.h"
#include "Ext/Everyday.h"
#include "Ext/GUI/CCBLoadFile.h"
#include "Ext/GUI/CCLabelQJ.h"
#include "controller/LocalController.h"
#include "engine/control/Button.h"
#include "engine/director/Director.h"
#include "engine/draw/Sprite.h"
#include "engine/text/SystemLabel.h"
#include "model/ToolInfo.h"
#include "view/popup/dialogs/YesNoDialog.h"
#include "view/popup/items/ComposeAni.h"
#include "view/popup/store/MatetialAni.h"
#include "view/shapes/Particles.h"
#include "view/shapes/Request.h"
#include "view/shapes/Sheets.h"

namespace
{
constexpr float pictureHeight = 35; // above the middle of the row
constexpr float countHeight = -30;

Sprite* pictureOf(int itemId)
{
    return CCLoadSprite::createSprite(toolOf(itemId).icon + ".png", true, CCLoadSpriteType::goods);
}

/** Places from the middle: an even number of slots also makes room for the pictures. */
float placeOf(int index, int count, int width, float pictureWidth)
{
    // An odd number puts the middle slot at 0: three slots in a width of 600 stand at -150, 0 and
    // 150.
    if (count % 2 == 1)
        return static_cast<float>((index - count / 2) * width / (count + 1));
    // Steps are odd numbers around 0, so no slot takes the middle. Two slots in 600 with pictures
    // 80 wide get 600 / 6 + 20 = 120, which places them at -120 and 120; four have the steps -3,
    // -1, 1 and 3.
    const int step = 2 * index + 1 - count;
    return std::trunc(static_cast<float>(step) *
                      (static_cast<float>(width / (4 * count - 2)) + pictureWidth / 4));
}

void renew(CCSafeObject<Node>& effects, Node* parent)
{
    // Takes whatever is left of the last run off the screen with its node, so that effects don't
    // pile up.
    if (effects)
        effects->removeFromParent();
    effects = Node::create();
    if (parent)
        parent->addChild(effects);
}
} // namespace

ComposeView* ComposeView::create(int itemId)
{
    return createWith<ComposeView>(&ComposeView::init, itemId);
}

bool ComposeView::init(int itemId)
{
    PopupBaseView::init();
    m_itemId = itemId;
    useSheets(this, {11});
    loadLayout(this, "ComposeMaterial", Director::shared()->getWinSize());

    const int target = composeTarget(itemId);
    m_toCompose->addChild(pictureOf(target));
    m_targetCount = SystemLabel::create("", "Arial", 20);
    m_targetCount->setPosition(0, -75);
    m_toCompose->addChild(m_targetCount);
    m_target->setString(toolOf(target).getName());
    m_targetdes->setString(toolOf(target).des.empty() ? "" : localText(toolOf(target).des));
    m_titleText->setString(localText("137552"));
    m_materialneededText->setString(localText("137553"));
    CCCommonUtils::setButtonTitle(m_cancelBtn, localText("119028"));
    // The order matters: GetIdVector fills the materials, CopyPicAndStrToBase makes their labels,
    // and showCounts writes into these.
    GetIdVector();
    CopyPicAndStrToBase(static_cast<int>(m_materials.size()), static_cast<int>(m_bg->getContentSize().width));
    showCounts();
    closeBeside(this, m_bg, 0);
    return true;
}

bool ComposeView::onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node)
{
    return bindMembers(this, target, name, node)
        .MEMBERS(m_titleText, m_materialneededText, m_target, m_targetdes, m_cancelBtn, m_sendBtn, m_numTxt,
                 m_tipTxt1, m_tipTxt2, m_bg, m_materialposNode, m_toCompose);
}

/** The layout's names are older than what its buttons do. */
ControlHandler ComposeView::onResolveCCBCCControlSelector(RefObject* target, const char* name)
{
    return bindHandlers<ControlHandler>(this, target, name)
        .does("onCancelClick", &ComposeView::onFuseClick)
        .does("onSendClick", &ComposeView::onSendClick);
}

void ComposeView::GetIdVector()
{
    for (const ComposeMaterial& need : composeRecipe(m_itemId))
        m_materials.push_back({need});
    // Starts as true for any recipe with materials, and showCounts then only lowers it. An empty
    // recipe can't be fused.
    m_hasEnough = !m_materials.empty();
}

void ComposeView::CopyPicAndStrToBase(int materialCount, int width)
{
    for (int i = 0; i < materialCount; ++i)
    {
        Material& material = m_materials[i];
        Sprite* picture = pictureOf(material.need.itemId);
        const float x = placeOf(i, materialCount, width, picture->getContentSize().width);
        Sprite* base = CCLoadSprite::createSprite("Alliance diban.png");
        CCCommonUtils::setSpriteMaxSize(base, 100, true);
        CCCommonUtils::setSpriteMaxSize(picture, 85, true);
        SystemLabel* label = SystemLabel::create("", "Arial", 20);
        base->setPosition(x, pictureHeight);
        picture->setPosition(x, pictureHeight);
        label->setPosition(x, countHeight);
        // The base goes in before the picture, so that it lies beneath it.
        for (Node* node : std::initializer_list<Node*>{base, picture, label})
            m_materialposNode->addChild(node);
        // Kept for AnimationPart, which puts the flash over the same slot.
        material.x = x;
        material.countLabel = label;
    }
}

void ComposeView::showCounts()
{
    m_targetCount->setString(CC_ITOA(toolOf(composeTarget(m_itemId)).getCNT()));
    for (const Material& material : m_materials)
    {
        const int owned = toolOf(material.need.itemId).getCNT();
        // Owning exactly the needed number is enough: 4/4 is white, while 3/4 is red and blocks
        // the fusing.
        const bool isShort = owned < material.need.needed;
        if (isShort)
            m_hasEnough = false;
        const std::string count = std::to_string(owned) + "/" + std::to_string(material.need.needed);
        material.countLabel->setString(count);
        material.countLabel->setColor(isShort ? Color3B{255, 0, 0} : Color3B{255, 255, 255});
    }
}

void ComposeView::onFuseClick(RefObject* /*sender*/, unsigned /*event*/)
{
    // Stops here with a message, so no request goes out while a material is short.
    if (!m_hasEnough)
    {
        YesNoDialog::show(localText("137554"));
        return;
    }
    request(this, new ItemComposeCommand(m_itemId))
        .waitOn(m_cancelBtn)
        .disables(m_cancelBtn)
        .then(&ComposeView::successCall);
}

// After a success: first the parts flash, then the whole, then the counts change.

void ComposeView::successCall(RefObject* /*result*/)
{
    // The request disabled the button; it is given back here for the next fusing.
    m_cancelBtn->setEnabled(true);
    // Both nodes must be there before the flashes and the scheduled steps add to them.
    renew(m_effects, m_toCompose);
    renew(m_flashes, m_materialposNode);
    AnimationPart();
    scheduleOnce(&ComposeView::AnimationCom, 0.8f);
    scheduleOnce(&ComposeView::ParticalShow, 0.9f);
    // The counts wait for the burst of particles, so the old numbers stay on screen during the
    // flashes.
    scheduleOnce(&ComposeView::UpdateNumShow, 0.9f);
}

void ComposeView::AnimationPart()
{
    for (const Material& material : m_materials)
    {
        MatetialAni* flash = MatetialAni::create();
        flash->setPosition(material.x, pictureHeight);
        m_flashes->addChild(flash);
    }
}

void ComposeView::AnimationCom(float /*seconds*/)
{
    m_effects->addChild(ComposeAni::create());
}

void ComposeView::ParticalShow(float /*seconds*/)
{
    addParticles(m_effects, "CardOut_", 8);
}

void ComposeView::UpdateNumShow(float /*seconds*/)
{
    showCounts();
}
