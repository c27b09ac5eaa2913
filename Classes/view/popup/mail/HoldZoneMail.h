#pragma once

#include "view/popup/mail/TileHolderReader.h"

/** The report of a zone that somebody has taken, or lost. */
class HoldZoneMail : public TileHolderReader
{
public:
    static HoldZoneMail* create(MailInfo* mail);

private:
    bool init(MailInfo* mail);
    void refreshView() override;
    std::string report() const;
    void goToTile() override;
};
