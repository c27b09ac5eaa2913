package server.handlers;

import java.time.Duration;
import java.util.function.Consumer;
import server.Doc;
import server.Feature;

/** A neighbour has a look at the player's city, who reads of it afterwards. */
public final class Scouts extends Feature
{
    static final int SCOUT = 1; // as a march, and to the watch tower

    @Override
    protected void register()
    {
        happens("scouts", params -> {
            Doc lord = found(feature(OthersMarches.class).enemies().stream().findFirst().orElse(null));
            send(lord, Stories.NOTICE, march -> {});
        });
    }

    /** `seen` hears of the march once they have seen the city. */
    void send(Doc lord, Duration way, Consumer<Doc> seen)
    {
        OthersMarches marches = feature(OthersMarches.class);
        Doc march = marches.send(SCOUT, lord, marches.ownCity(), way, new Doc(), arrived -> arrive(arrived, seen));
        marches.announce(march, Doc.of("type", SCOUT, "level", lord.integer("l")));
    }

    private void arrive(Doc march, Consumer<Doc> seen)
    {
        feature(Mails.class).deliver(
            Doc.of("type", Mails.SCOUTED, "title", "1", "contents", march.text("o"), "fromName", march.text("o"),
                   "fromUid", march.text("ouid"), "pic", march.text("pic")));
        seen.accept(march.copy());
        feature(OthersMarches.class).sendHome(march);
    }
}
