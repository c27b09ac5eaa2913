/*
 * Shows two long texts, each with a button of consent, and closes once both buttons have been
 * pressed, in either order. The first press only sets its flag; the second one also saves the
 * answer. Each text is a KoreaTextTab whose list counts the measured heights and not the
 * paragraphs, so a paragraph gets a row only after update has measured it. That happens in small
 * portions, frame by frame, while the reader is close to the end.
 */
#include "view/popup/settings/KoreaPermitPopUPView.h"

#include "Ext/CCCommonUtils.h"
#include "Ext/GUI/CCBLoadFile.h"
#include "Ext/GUI/CCLabelQJ.h"
#include "engine/control/Button.h"
#include "engine/control/TableViewCell.h"
#include "engine/files/UserDefaults.h"
#include "model/GlobalData.h"
#include "view/shapes/ListView.h"
#include "view/shapes/OnStage.h"
#include "view/shapes/Sheets.h"

#include <algorithm>

namespace
{
/** Labels made meanwhile can show Korean, which the game's own font lacks. */
class KoreanLabels
{
public:
    // The font is switched for the whole class of labels and not for one of them, so the object
    // has to live just as long as the labels are being made.
    KoreanLabels() { CCLabelQJ::enableBmFont(false); }
    ~KoreanLabels() { CCLabelQJ::initFont(); }
    // A copy would bring the game's font back when it dies, while the first object is still in
    // use.
    KoreanLabels(const KoreanLabels&) = delete;
    KoreanLabels& operator=(const KoreanLabels&) = delete;
};
} // namespace

KoreaPermitPopUPView* KoreaPermitPopUPView::create(const std::string& title, const std::string& /*text*/,
                                                   const std::vector<std::string>& terms,
                                                   const std::string& /*buttonText*/,
                                                   const std::vector<std::string>& policy)
{
    return createWith<KoreaPermitPopUPView>(&KoreaPermitPopUPView::init, title, terms, policy);
}

bool KoreaPermitPopUPView::init(const std::string& title, const std::vector<std::string>& terms,
                                const std::vector<std::string>& policy)
{
    PopupBaseView::init();
    GlobalData::shared()->externalPageOpen = true; // the app's return leaves it open
    useSheets(this, {7, 305});
    const KoreanLabels korean;
    // Binds the labels, containers and buttons, so it has to come before all the lines that use
    // them.
    loadLayout(this, "permit");
    KoreaTextTab::create(terms, m_viewContainer1);
    KoreaTextTab::create(policy, m_viewContainer2);
    m_title->setString(title);
    m_title1->setString("게임서비스이용약관");
    m_title2->setString("개인정보취급방침");
    CCCommonUtils::setButtonTitle(m_btn1, "게임 이용 약관에 동의합니다");
    CCCommonUtils::setButtonTitle(m_btn2, "개인 정보 수집 및 이용에 동의합니다");
    return true;
}

void KoreaPermitPopUPView::onExit()
{
    // Undoes what init has set, whichever way the popup leaves the stage.
    GlobalData::shared()->externalPageOpen = false;
    PopupBaseView::onExit();
}

bool KoreaPermitPopUPView::onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node)
{
    return bindMembers(this, target, name, node)
        .MEMBERS(m_title, m_title1, m_title2, m_viewContainer1, m_viewContainer2, m_btn1, m_btn2);
}

ControlHandler KoreaPermitPopUPView::onResolveCCBCCControlSelector(RefObject* target, const char* name)
{
    return bindHandlers<ControlHandler>(this, target, name)
        .does("onBtn1Click", &KoreaPermitPopUPView::onBtn1Click)
        .does("onBtn2Click", &KoreaPermitPopUPView::onBtn2Click);
}

void KoreaPermitPopUPView::onBtn1Click(RefObject* /*sender*/, unsigned /*event*/)
{
    m_acceptsTerms = true;
    // Consent is given once and can't be taken back by a second press.
    m_btn1->setEnabled(false);
    doPermit();
}

void KoreaPermitPopUPView::onBtn2Click(RefObject* /*sender*/, unsigned /*event*/)
{
    m_acceptsPolicy = true;
    m_btn2->setEnabled(false);
    doPermit();
}

void KoreaPermitPopUPView::doPermit()
{
    // After the first press one flag is still false, so nothing is saved and the popup stays.
    if (!checkPermit())
        return;
    UserDefaults::shared()->setText("service_terms_check", "ok");
    UserDefaults::shared()->flush();
    closeSelf();
}

// The texts

namespace
{
// Both the width at which the text wraps and the width of a row.
constexpr float lineWidth = 500;

// Used for measuring as well as for showing. Font size and width have to be the same in both, or
// the heights of the rows would not fit their text. The 0 leaves the height to the wrapped text.
CCLabelQJ* createParagraph(const std::string& text)
{
    const KoreanLabels korean;
    CCLabelQJ* label = CCLabelQJ::create(text);
    label->setFontSize(22);
    label->setDimensions({lineWidth, 0});
    return label;
}

class KoreaTextCell : public TableViewCell
{
public:
    static KoreaTextCell* create(const std::string& paragraph)
    {
        return createWith<KoreaTextCell>(&KoreaTextCell::init, paragraph);
    }
    // Changes the text alone; width, size and colour stay as init has set them.
    void setData(const std::string& paragraph) { m_label->setString(paragraph); }

private:
    bool init(const std::string& paragraph)
    {
        m_label = createParagraph(paragraph);
        m_label->setAnchorPoint({0, 0});
        m_label->setColor({255, 255, 255});
        addChild(m_label);
        return true;
    }

    CCSafeObject<CCLabelQJ> m_label;
};
} // namespace

KoreaTextTab::KoreaTextTab() = default;

KoreaTextTab::~KoreaTextTab() = default;

KoreaTextTab* KoreaTextTab::create(const std::vector<std::string>& paragraphs, Node* container)
{
    return createWith<KoreaTextTab>(&KoreaTextTab::init, paragraphs, container);
}

bool KoreaTextTab::init(const std::vector<std::string>& paragraphs, Node* container)
{
    m_paragraphs = paragraphs;
    m_tableView = ListView::in(
        container, {600, 30}, [this] { return m_heights.size(); },
        [this](int i) { return m_tableView->cell<KoreaTextCell>(m_paragraphs[i]); });
    m_tableView->setCellSizes([this](int i) { return Size(lineWidth, static_cast<float>(m_heights[i])); });
    m_tableView->setTouchPriority(1);
    // Measures the first paragraphs at once, so that the list has rows before the first frame.
    update(0);
    m_tableView->reloadData();
    tickOnStage(this, &KoreaTextTab::update, 0);
    if (container)
        container->addChild(this);
    return true;
}

void KoreaTextTab::update(float /*seconds*/)
{
    constexpr float nearEnd = -50;
    constexpr size_t perFrame = 6;
    Point offset = m_tableView->getContentOffset();
    // The offset rises toward 0 as the reader goes down. At -200 there is still enough below, at
    // -40 more is measured, and nothing is left to do once each paragraph has its height.
    if (offset.y <= nearEnd || m_heights.size() == m_paragraphs.size())
        return;
    // With 18 of 20 paragraphs measured, the end is 20 and not 24.
    const size_t end = std::min(m_heights.size() + perFrame, m_paragraphs.size());
    for (size_t i = m_heights.size(); i < end; ++i)
    {
        const CCLabelQJ* label = createParagraph(m_paragraphs[i]);
        m_heights.push_back(static_cast<int>(label->getShownSize().height));
    }
    // Has to be read before the reload. More rows lower the least offset, and the difference keeps
    // the same lines in sight: when 300 is added and the least offset goes from -600 to -900, an
    // offset of -40 becomes -340.
    const float before = m_tableView->minContainerOffset().y;
    m_tableView->reloadData();
    offset.y += m_tableView->minContainerOffset().y - before;
    m_tableView->setContentOffset(offset);
}
