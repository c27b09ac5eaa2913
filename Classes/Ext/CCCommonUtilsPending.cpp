#include "Ext/CCCommonUtils.h"
#include "Ext/GUI/FilterSprite.h"
#include "engine/base/Log.h"
#include "engine/base/ValueArray.h"
#include "engine/base/ValueDict.h"
#include "engine/draw/Sprite.h"
#include "engine/particle/ParticleBatchNode.h"

std::string CCCommonUtils::timeStampToUTCDate(long /*time*/)
{
    PENDING();
    return {};
}

std::string CCCommonUtils::timeStampToUTCHSM(long /*time*/)
{
    PENDING();
    return {};
}

std::string CCCommonUtils::timeStampToDate(long /*time*/)
{
    PENDING();
    return {};
}

std::string CCCommonUtils::timeStampToHMS(long /*time*/)
{
    PENDING();
    return {};
}

std::string CCCommonUtils::timeStampToDHM(long /*time*/)
{
    PENDING();
    return {};
}

std::string CCCommonUtils::timeStampToYMD(long /*time*/)
{
    PENDING();
    return {};
}

std::string CCCommonUtils::timeStampToHour(long /*time*/)
{
    PENDING();
    return {};
}

std::string CCCommonUtils::timeStampToMD(long /*time*/)
{
    PENDING();
    return {};
}

int CCCommonUtils::UTCDataToTimeStamp(const std::string& /*text*/)
{
    PENDING();
    return 0;
}

std::string CCCommonUtils::timeLeftToCountDown(int /*seconds*/, const std::string& /*separator*/)
{
    PENDING();
    return {};
}

std::string CCCommonUtils::changeTimeAddUnit(int /*seconds*/)
{
    PENDING();
    return {};
}

std::string CCCommonUtils::subStrByUtf8(const std::string& /*text*/, int /*start*/, int /*count*/)
{
    PENDING();
    return {};
}

ValueArray* CCCommonUtils::split(const std::string& /*text*/, const std::string& /*separator*/)
{
    PENDING();
    return ValueArray::create();
}

std::string CCCommonUtils::replaceString(const std::string& /*text*/, const std::string& /*from*/,
                                         const std::string& /*to*/)
{
    PENDING();
    return {};
}

std::string& CCCommonUtils::StringReplace(std::string& text, const std::string& /*from*/,
                                          const std::string& /*to*/)
{
    PENDING();
    return text;
}

std::string CCCommonUtils::format(const char* /*format*/, ...)
{
    PENDING();
    return {};
}

Point CCCommonUtils::getPointByString(const std::string& /*text*/, const std::string& /*separators*/)
{
    PENDING();
    return {};
}

std::string CCCommonUtils::getResourceStr(int /*amount*/)
{
    PENDING();
    return {};
}

std::string CCCommonUtils::getBonusString(ValueArray* /*bonuses*/)
{
    PENDING();
    return {};
}

std::string CCCommonUtils::getPropById(const std::string& /*id*/, const std::string& /*key*/)
{
    PENDING();
    return {};
}

std::string CCCommonUtils::getNameById(const std::string& /*id*/)
{
    PENDING();
    return {};
}

std::string CCCommonUtils::getIcon(const std::string& /*id*/)
{
    PENDING();
    return {};
}

std::string CCCommonUtils::getGeneralPicById(const std::string& /*id*/)
{
    PENDING();
    return {};
}

std::string CCCommonUtils::getGeneralBustPicById(const std::string& /*id*/)
{
    PENDING();
    return {};
}

int CCCommonUtils::getGoldBuyItem(const std::string& /*id*/)
{
    PENDING();
    return 0;
}

std::string CCCommonUtils::getGeneralSkill(const std::string& /*id*/)
{
    PENDING();
    return {};
}

std::string CCCommonUtils::getSchoolIconByType(int /*type*/, int /*pos*/, int /*index*/)
{
    PENDING();
    return {};
}

bool CCCommonUtils::isEquip(int /*id*/)
{
    PENDING();
    return false;
}

ValueArray* CCCommonUtils::getTypeArray(int /*type2*/)
{
    PENDING();
    return ValueArray::create();
}

std::string CCCommonUtils::getResourceIconByType(int /*type*/)
{
    PENDING();
    return {};
}

std::string CCCommonUtils::getResourceNameByType(int /*type*/)
{
    PENDING();
    return {};
}

std::string CCCommonUtils::getResourceProductByType(int /*type*/)
{
    PENDING();
    return {};
}

std::string CCCommonUtils::getResourceAddIcon(int /*itemId*/)
{
    PENDING();
    return {};
}

int CCCommonUtils::getCurResourceByType(int /*type*/)
{
    PENDING();
    return 0;
}

bool CCCommonUtils::isEnoughResourceByType(int /*type*/, int /*amount*/)
{
    PENDING();
    return false;
}

int CCCommonUtils::getResourceLoadByType(int /*type*/)
{
    PENDING();
    return 0;
}

std::string CCCommonUtils::getQueueIconByType(int /*type*/)
{
    PENDING();
    return {};
}

std::string CCCommonUtils::getQueueNameByType(int /*type*/)
{
    PENDING();
    return {};
}

int CCCommonUtils::getQueueSortByType(int /*type*/)
{
    PENDING();
    return 0;
}

int CCCommonUtils::getQueueTypeByBuildType(int /*buildingTypeId*/)
{
    PENDING();
    return 0;
}

Color3B CCCommonUtils::getItemColor(int /*quality*/)
{
    PENDING();
    return {};
}

std::string CCCommonUtils::getColorName(int /*quality*/)
{
    PENDING();
    return {};
}

std::string CCCommonUtils::getToolBgByColor(int /*quality*/)
{
    PENDING();
    return {};
}

std::string CCCommonUtils::getGenHeadBgByColor(int /*quality*/)
{
    PENDING();
    return {};
}

Sprite* CCCommonUtils::getRomanSprite(int /*number*/)
{
    PENDING();
    return Sprite::create();
}

std::string CCCommonUtils::getArmIconByType(int /*number*/)
{
    PENDING();
    return {};
}

std::string CCCommonUtils::getTalentStr(const std::string& /*text*/, int /*value*/)
{
    PENDING();
    return {};
}

std::string CCCommonUtils::getTacticsStr(const std::string& /*text*/, int /*kind*/)
{
    PENDING();
    return {};
}

std::string CCCommonUtils::getItemPropStr(EquipInfo* /*equip*/, const std::string& /*text*/, int /*value*/)
{
    PENDING();
    return {};
}

int CCCommonUtils::getGoldByTime(int /*seconds*/)
{
    PENDING();
    return 0;
}

int CCCommonUtils::getResGlodByType(int /*type*/, int /*amount*/)
{
    PENDING();
    return 0;
}

bool CCCommonUtils::isLackOfGold(int /*amount*/)
{
    PENDING();
    return false;
}

int CCCommonUtils::getSoulExChangeNeedByColor(int /*quality*/)
{
    PENDING();
    return 0;
}

bool CCCommonUtils::checkGeneralState(int /*status*/)
{
    PENDING();
    return false;
}

bool CCCommonUtils::isFormationOpen(int /*index*/)
{
    PENDING();
    return false;
}

int CCCommonUtils::getFormationOpenNum()
{
    PENDING();
    return 0;
}

int CCCommonUtils::getNextFormationOpenLevel()
{
    PENDING();
    return 0;
}

int CCCommonUtils::getNormalPray()
{
    PENDING();
    return 0;
}

int CCCommonUtils::getIronPray()
{
    PENDING();
    return 0;
}

float CCCommonUtils::getEffectValueByNum(int /*effectNumber*/, bool /*withHeroes*/)
{
    PENDING();
    return 0;
}

float CCCommonUtils::getVipEffectValueByNum(int /*effectNumber*/)
{
    PENDING();
    return 0;
}

float CCCommonUtils::getOfficerValueByNum(int /*effectNumber*/)
{
    PENDING();
    return 0;
}

float CCCommonUtils::getTerritoryEffectValueByNum(int /*effectNumber*/)
{
    PENDING();
    return 0;
}

float CCCommonUtils::getTerritoryNegativeEffectValueByNum(int /*effectNumber*/)
{
    PENDING();
    return 0;
}

bool CCCommonUtils::hasSpeedEffect(int /*type*/)
{
    PENDING();
    return false;
}

double CCCommonUtils::getSpeedEffectTime(int /*type*/)
{
    PENDING();
    return 0;
}

bool CCCommonUtils::isPad()
{
    PENDING();
    return false;
}

float CCCommonUtils::adjustPadOffset(float /*x*/)
{
    PENDING();
    return 0;
}

bool CCCommonUtils::isAdriodPad()
{
    PENDING();
    return false;
}

bool CCCommonUtils::isAdriodPadHD()
{
    PENDING();
    return false;
}

bool CCCommonUtils::isIOSPad()
{
    PENDING();
    return false;
}

bool CCCommonUtils::isIosAndroidPad()
{
    PENDING();
    return false;
}

void CCCommonUtils::setIsUseHD(bool /*use*/)
{
    PENDING();
}

bool CCCommonUtils::getIsUseHD()
{
    PENDING();
    return false;
}

void CCCommonUtils::setServerHDSwitch()
{
    PENDING();
}

void CCCommonUtils::setIsHDViewPort(bool /*hd*/)
{
    PENDING();
}

bool CCCommonUtils::getIsHDViewPort()
{
    PENDING();
    return false;
}

void CCCommonUtils::addResSearchPath()
{
    PENDING();
}

void CCCommonUtils::makeEffectSpr(Sprite* /*sprite*/, const std::string& /*pattern*/, int /*count*/,
                                  float /*frameDelay*/, int /*startIndex*/)
{
    PENDING();
}

void CCCommonUtils::makeInternalEffectSpr(Sprite* /*sprite*/, const std::string& /*pattern*/, int /*count*/,
                                          float /*frameDelay*/, int /*startIndex*/, float /*pause*/)
{
    PENDING();
}

void CCCommonUtils::makeOnceEffectSpr(Sprite* /*sprite*/, const std::string& /*pattern*/, int /*count*/,
                                      float /*startDelay*/, float /*frameDelay*/)
{
    PENDING();
}

void CCCommonUtils::makeTwoAnimatSpr(Sprite* /*sprite*/, const std::string& /*pattern*/, int /*count*/,
                                     int /*split*/, float /*frameDelay*/, int /*startIndex*/)
{
    PENDING();
}

void CCCommonUtils::setSpriteGray(Sprite* /*sprite*/, bool /*gray*/)
{
    PENDING();
}

Sprite* CCCommonUtils::graylightWithCCSprite(Sprite* /*sprite*/, bool /*light*/)
{
    PENDING();
    return Sprite::create();
}

Sprite* CCCommonUtils::createGraySprite(const std::string& /*frameName*/)
{
    PENDING();
    return Sprite::create();
}

Sprite* CCCommonUtils::setSpriteMaxSize(Sprite* /*sprite*/, int /*maxSize*/, bool /*force*/)
{
    PENDING();
    return nullptr;
}

void CCCommonUtils::fitContainerSizeAndAddChild(Node* /*container*/, Node* /*child*/, int /*mode*/)
{
    PENDING();
}

void CCCommonUtils::getRGBAProtocols(Node* /*node*/, std::vector<Node*>& /*out*/)
{
    PENDING();
}

void CCCommonUtils::runTouchNodeScale(Node* /*node*/)
{
    PENDING();
}

void CCCommonUtils::playNodeRotation(Node* /*node*/)
{
    PENDING();
}

void CCCommonUtils::createGoodsIcon(int /*itemId*/, Node* /*parent*/, const Size& /*boxSize*/,
                                    CCLabelQJ* /*countLabel*/, CCLabelQJ* /*nameLabel*/,
                                    CCLabelQJ* /*descriptionLabel*/, float /*opacity*/)
{
    PENDING();
}

void CCCommonUtils::setButtonTitle(Button* /*button*/, const std::string& /*title*/)
{
    PENDING();
}

void CCCommonUtils::setButtonTitleColor(Button* /*button*/, const Color3B& /*color*/)
{
    PENDING();
}

void CCCommonUtils::setButtonTitlePoint(Button* /*button*/, const Point& /*point*/)
{
    PENDING();
}

void CCCommonUtils::setButtonSprite(Button* /*button*/, const char* /*frameName*/)
{
    PENDING();
}

Point CCCommonUtils::getCrossPoint(const std::vector<Point>& /*segments*/, const Point& /*from*/,
                                   const Point& /*to*/)
{
    PENDING();
    return {};
}

std::vector<Point> CCCommonUtils::getCrossPoints(const std::vector<Point>& /*segments*/,
                                                 const Point& /*from*/, const Point& /*to*/)
{
    PENDING();
    return {};
}

void CCCommonUtils::getPointsAtCircle(float /*radius*/, const Point& /*centre*/, int /*count*/,
                                      std::vector<Point>& /*points*/)
{
    PENDING();
}

Color3B CCCommonUtils::covertHSBToRGB(int /*hue*/, float /*saturation*/, float /*brightness*/)
{
    PENDING();
    return {};
}

FilterSprite* CCCommonUtils::addFilterSprite(const std::string& /*frameName*/, const Color3B& /*color*/,
                                             float /*brightness*/, float /*contrast*/, float /*saturation*/)
{
    PENDING();
    return nullptr;
}

Sprite* CCCommonUtils::getItemBGByColor(int /*grade*/)
{
    PENDING();
    return Sprite::create();
}

void CCCommonUtils::changeAllianceFlagBGByRank(Sprite* /*flag*/, int /*rank*/, bool /*gray*/)
{
    PENDING();
}

void CCCommonUtils::createHeadImg(Node* /*parent*/, const std::string& /*uid*/, const std::string& /*pic*/,
                                  int /*picVer*/, int /*maxSize*/)
{
    PENDING();
}

void CCCommonUtils::setComPanelBack(Node* /*node*/, int /*style*/)
{
    PENDING();
}

void CCCommonUtils::setFourNailsToBack(Node* /*node*/)
{
    PENDING();
}

void CCCommonUtils::setComPanelRedBack(Node* /*node*/)
{
    PENDING();
}

ParticleBatchNode* CCCommonUtils::createGlowRect(const Rect& /*rect*/)
{
    PENDING();
    return nullptr;
}

void CCCommonUtils::flyHint(const std::string& /*icon*/, const std::string& /*title*/,
                            const std::string& /*content*/, float /*duration*/, float /*verticalOffset*/,
                            bool /*centre*/, float /*heightRatio*/, const std::string& /*mailId*/,
                            int /*iconSizeKind*/)
{
    PENDING();
}

void CCCommonUtils::flyHintWithDefault(const std::string& /*icon*/, const std::string& /*title*/,
                                       const std::string& /*content*/, float /*duration*/,
                                       float /*verticalOffset*/, int /*kind*/)
{
    PENDING();
}

void CCCommonUtils::flySystemUpdateHint(double /*endTime*/, bool /*isLogin*/, const std::string& /*tip*/,
                                        FlyHintType /*type*/, const std::string& /*icon*/)
{
    PENDING();
}

void CCCommonUtils::flyTextOnParent(const std::string& /*text*/, Node* /*parent*/, const Point& /*position*/,
                                    const Color3B& /*color*/, FloatingTypeEnum /*type*/, int /*fontSize*/)
{
    PENDING();
}

void CCCommonUtils::flyUiResText(const std::string& /*text*/, Node* /*parent*/, const Point& /*position*/,
                                 const Color3B& /*color*/, FloatingTypeEnum /*type*/, int /*fontSize*/)
{
    PENDING();
}

void CCCommonUtils::recordStep(const std::string& /*step*/)
{
    PENDING();
}

bool CCCommonUtils::isBtnOpen(int /*id*/)
{
    PENDING();
    return false;
}

void CCCommonUtils::resetData(ValueDict* /*data*/)
{
    PENDING();
}

std::string CCCommonUtils::getLanguageByLangId(std::string /*code*/)
{
    PENDING();
    return {};
}

std::string CCCommonUtils::getLanguageFNByLocalSN(const std::string& /*code*/)
{
    PENDING();
    return {};
}

std::string CCCommonUtils::getMoreLanguageType(const std::string& /*languageCode*/)
{
    PENDING();
    return {};
}

bool CCCommonUtils::isServerCrossOpen()
{
    PENDING();
    return false;
}

bool CCCommonUtils::isPushNotify(int /*type*/)
{
    PENDING();
    return false;
}

bool CCCommonUtils::isTestPlatformAndServer(const std::string& /*name*/)
{
    PENDING();
    return false;
}

bool CCCommonUtils::checkVersion(const std::string& /*required*/)
{
    PENDING();
    return false;
}

bool CCCommonUtils::checkTaiWanFlag()
{
    PENDING();
    return false;
}

std::string CCCommonUtils::changeChinaFlag(const std::string& /*flag*/)
{
    PENDING();
    return {};
}

bool CCCommonUtils::isShowFlagForChinese()
{
    PENDING();
    return false;
}

int CCCommonUtils::getBustIdxByName(const std::string& /*name*/)
{
    PENDING();
    return 0;
}

bool CCCommonUtils::isUseCustomPic(int /*picVer*/)
{
    PENDING();
    return false;
}

std::string CCCommonUtils::getCustomPicUrl(const std::string& /*uid*/, int /*picVer*/)
{
    PENDING();
    return {};
}

std::string CCCommonUtils::getShakePicUrl(const std::string& /*name*/)
{
    PENDING();
    return {};
}

void CCCommonUtils::onUploadPhoto(const std::string& /*uid*/, int /*a*/, int /*b*/)
{
    PENDING();
}

ValueDict* CCCommonUtils::getHelpShiftDefaultMeta()
{
    PENDING();
    return ValueDict::create();
}

ValueArray* CCCommonUtils::getHelpShiftDefaultTags()
{
    PENDING();
    return ValueArray::create();
}

void CCCommonUtils::showHelpShiftFAQ()
{
    PENDING();
}

void CCCommonUtils::showHelpShiftFAQ(const std::string& /*section*/)
{
    PENDING();
}

void CCCommonUtils::showHelpShiftSingleFAQ(const std::string& /*faqId*/)
{
    PENDING();
}

void CCCommonUtils::showBanHelpShift()
{
    PENDING();
}

void CCCommonUtils::sendHelpshiftLog()
{
    PENDING();
}

void CCCommonUtils::showNodes(bool /*visible*/, int /*count*/, Node* const* /*nodes*/)
{
    PENDING();
}
