package server.handlers;

import server.Doc;
import server.Feature;

/** A neighbour has a look at the player's city, who reads of it afterwards. */
public final class Scouts extends Feature
{
    private static final int SCOUT = 1; // as a march, and to the watch tower

    @Override
    protected void register()
    {
        happens("scouts", params -> send());
        feature(Stories.class).threat("scouts", Stories.Threat.ATTACK);
    }

    private void send()
    {
        OthersMarches marches = feature(OthersMarches.class);
        Doc lord = found(marches.enemies().stream().findFirst().orElse(null));
        Doc march = marches.send(SCOUT, lord, marches.ownCity(), Stories.NOTICE, new Doc(), this::arrive);
        marches.announce(march, Doc.of("type", SCOUT));
    }

    private void arrive(Doc march)
    {
        feature(Mails.class).deliver(
            Doc.of("type", Mails.SCOUTED, "title", "1", "contents", march.text("o"), "pic", march.text("pic")));
        feature(OthersMarches.class).sendHome(march);
    }
}
