#pragma once

class MailInfo;
class PopupBaseView;

// The reader that fits a mail. In the system's folder the reports of a kind are read as one list.

PopupBaseView* createSystemReader(MailInfo* mail);
PopupBaseView* createReaderOfOtherFolder(MailInfo* mail);
