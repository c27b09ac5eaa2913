/*
 * Builds a grid of flags and remembers which one was picked; a subclass decides by its overrides
 * what codes the flags have, which are marked and what the button does. The cells post
 * m_pickedNotice, onPicClick stores the code in m_selectFlag, and the button follows canChange().
 */
#include "view/popup/world/FlagChoiceView.h"

#include "Ext/CCCommonUtils.h"
#include "Ext/Everyday.h"
#include "Ext/GUI/CCBLoadFile.h"
#include "Ext/ScalarIn.h"
#include "controller/LocalController.h"
#include "engine/control/Button.h"
#include "engine/director/Director.h"
#include "view/popup/world/CountryFlagCell.h"
#include "view/shapes/ListView.h"
#include "view/shapes/OnStage.h"
#include "view/shapes/Sheets.h"

namespace
{
/** In the order of the screen; "UN" is for none. */
constexpr const char* countries[] = {
    "UN", "US", "KR", "GB", "RU", "ID", "TH", "AE", "VN", "TR", "FR", "IN", "DE", "TW", "IT", "CN", "CA",
    "ES", "PL", "PH", "MY", "BR", "AU", "RO", "NL", "EG", "IR", "BG", "SE", "HU", "BE", "AT", "RS", "CH",
    "HK", "HR", "SK", "UA", "MX", "FI", "PT", "LT", "ZA", "NZ", "GR", "DK", "CZ", "IL", "IE", "SG", "NO",
    "JP", "SI", "MM", "LV", "CL", "EE", "MK", "AZ", "AR", "SA", "YE", "KH", "CP", "BY", "PE", "BD", "KZ",
    "TN", "AL", "AM", "LI", "PA", "SY", "DZ", "KW", "VE", "BH", "LA", "LU", "EC", "UZ", "PK", "AO", "PS"};
constexpr int columns = 4;
} // namespace

FlagChoiceView::FlagChoiceView() = default;

FlagChoiceView::~FlagChoiceView() = default;

bool FlagChoiceView::init(const char* titleId, const char* pickedNotice)
{
    PopupBaseView::init();
    m_pickedNotice = pickedNotice;
    setIsHDPanel(true);
    useSheets(this, {208});
    // Loading the layout binds the members, which happens before fitToWindow runs and uses them.
    fitToWindow(CCBLoadFile("CountryChooseFlagView", this, this));
    setTitleName(localText(titleId));
    CCCommonUtils::setButtonTitle(m_changeBtn, localText("confirm"));
    // "TW" and "HK" are left out when checkTaiWanFlag() holds. From here on m_flags holds the
    // codes of getCodeOf, not the country names.
    for (const std::string country : countries)
        if ((country != "TW" && country != "HK") || !CCCommonUtils::checkTaiWanFlag())
            m_flags.push_back(getCodeOf(country));

    m_tableView = ListView::in(
        m_listContainer, byScreen(Size{150, 125}, Size{360, 300}), [this] { return m_flags.size(); },
        [this](int i)
        {
            // isMarked is asked when the cell is requested, so a flag scrolled into view after a
            // pick still gets its mark.
            return m_tableView->cell<CountryFlagCell>(m_flags[i], isMarked(m_flags[i]),
                                                      m_listContainer.getObject(), m_pickedNotice);
        });
    m_tableView->setColumns(columns);
    m_tableView->setTouchPriority(3);
    m_tableView->reloadData();
    // Stays off, whatever canChange() would say now, until a notice brings a code.
    m_changeBtn->setEnabled(false);
    observeOnStage(this, m_pickedNotice, &FlagChoiceView::onPicClick);
    return true;
}

void FlagChoiceView::fitToWindow(const Node* root)
{
    if (isHD())
        return setContentSize(Director::shared()->getWinSize());
    if (root)
        setContentSize(root->getContentSize());
    // The height the background gains goes to the list, and the button moves down by the same
    // amount to stay below it.
    const float growth = stretchBG(m_viewBg);
    growDownward(m_listContainer, growth);
    m_changeBtn->moveBy(0, -growth);
}

bool FlagChoiceView::onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node)
{
    return bindMembers(this, target, name, node).MEMBERS(m_listContainer, m_changeBtn, m_viewBg);
}

ControlHandler FlagChoiceView::onResolveCCBCCControlSelector(RefObject* target, const char* name)
{
    return bindHandlers<ControlHandler>(this, target, name)
        .does("onChangeClick", &FlagChoiceView::onChangeClick);
}

// A notice without a code leaves the earlier pick and the button as they are.
void FlagChoiceView::onPicClick(RefObject* code)
{
    if (!code)
        return;
    m_selectFlag = textIn(code);
    m_changeBtn->setEnabled(canChange());
}
