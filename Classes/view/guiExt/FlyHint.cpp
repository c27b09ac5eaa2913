/*
 * Shows a passing hint with an optional icon and title, or leaves it to the chat while that is on
 * screen. `init` fills the layout, places the hint and registers it with the
 * `PopupViewController`; `show` unfolds it for 2.5 seconds. It leaves through `removeSelf`, which
 * `dismiss` can bring about early.
 */
#include "view/guiExt/FlyHint.h"

#include "Ext/CCLoadSprite.h"
#include "Ext/ChatService/ChatServiceGlintbox.h"
#include "Ext/GUI/CCBLoadFile.h"
#include "Ext/GUI/CCLabelQJ.h"
#include "controller/LotteryController.h"
#include "controller/PopupViewController.h"
#include "controller/SceneController.h"
#include "engine/base/BoxedValue.h"
#include "engine/draw/Sprite.h"
#include "engine/text/BitmapLabel.h"

#include <algorithm>

FlyHint* FlyHint::create(const std::string& icon, const std::string& title, const std::string& content,
                         float duration, float verticalOffset, bool useDefault, int iconSizeKind)
{
    // Callers get null in this case and must be ready for it.
    if (ChatServiceGlintbox::isChatShowing)
    {
        ChatServiceGlintbox::flyHint(icon, title, content, duration, verticalOffset, useDefault);
        return nullptr;
    }
    return createWith<FlyHint>(&FlyHint::init, icon, title, content, verticalOffset, useDefault,
                               iconSizeKind);
}

bool FlyHint::init(const std::string& icon, const std::string& title, const std::string& content,
                   float verticalOffset, bool useDefault, int iconSizeKind)
{
    m_content = content;
    CCBLoadFile("FlyHintCCB", this, this);
    m_titleText->setString(title);
    m_contentText->setString(content);
    // Without a title the text takes the middle; otherwise it makes room by 14.
    m_contentText->setPositionY(title.empty() ? 0 : -14);
    useGoodsSheet();
    m_flyHeadSpr->setVisible(!icon.empty());
    if (!icon.empty())
        showIcon(icon, useDefault, iconSizeKind == 1 ? 76.4f : 56.4f);
    placeAtTouch(verticalOffset);
    PopupViewController::getInstance()->addPopFlyHint(this);
    return true;
}

bool FlyHint::onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node)
{
    return bindMembers(this, target, name, node)
        .MEMBERS(m_titleText, m_contentText, m_picContainer, m_touchNode, m_flyHeadSpr);
}

void FlyHint::showIcon(const std::string& icon, bool useDefault, float size)
{
    // "200" to "205" are what a lottery multiplies its prizes by.
    const int number = wholeOf(icon);
    Node* picture = nullptr;
    if (number >= 200 && number <= 205)
        picture = LotteryController::shared()->getLabelBMfont(number);
    // Reached for names outside that range, and for numbers the lottery gives no label for.
    if (!picture)
        picture = CCLoadSprite::createSprite(icon, useDefault);
    const Size own = picture->getContentSize();
    // The smaller factor makes the whole picture fit and keeps its proportions: 128 x 64 at size
    // 56.4 becomes 56.4 x 28.2. The check avoids dividing by 0.
    if (own.width > 0 && own.height > 0)
        picture->setScale(std::min(size / own.width, size / own.height));
    m_picContainer->addChild(picture);
}

void FlyHint::show()
{
    unfold(2.5f);
}

bool FlyHint::dismiss()
{
    constexpr int noticeTag = 19999; // other notices have it, too
    const Node* layer = SceneController::getInstance()->getCurrentLayerByLevel(SceneController::levelNotice);
    // As the tag is shared, the cast decides whether the notice found is a hint.
    auto* hint = layer ? dynamic_cast<FlyHint*>(layer->getChildByTag(noticeTag)) : nullptr;
    if (!hint)
        return false;
    hint->stopAllActions();
    hint->removeSelf(nullptr);
    return true;
}

void FlyHint::removeSelf(RefObject* /*object*/)
{
    // The hint is still needed after `removeFromParent`, which may release it.
    const KeepAlive keepAlive(this);
    removeFromParent();
    PopupViewController::getInstance()->removePopFlyHint(this);
}

void FlyHint::removeAllSelf(RefObject* /*object*/)
{
    // A hint that belongs to a mail is not removed here but moves up: from 300.7 it asks
    // `fittingHeight` for 420, as the fraction is cut off first.
    if (m_mailId.empty())
        return removeSelf(nullptr);
    setPositionY(fittingHeight(static_cast<float>(static_cast<int>(getPositionY()) + 120)));
}
