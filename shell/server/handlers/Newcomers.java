package server.handlers;

import java.time.Duration;
import java.util.HashSet;
import java.util.List;
import java.util.Set;
import server.Doc;
import server.Feature;

/** Strangers come into the player's alliance, or ask its managers for that. Each comes once. */
public final class Newcomers extends Feature
{
    private static final int APPLICATION = 25; // as a letter

    private final Set<String> seen = new HashSet<>();

    @Override
    protected void register()
    {
        happens("application", params -> come());
        feature(Stories.class).pastime("application", Duration.ofMinutes(5));
        onMembership(() -> {
            seen.clear();
            settleLetters();
        });
        onDone("al.refuseapply", this::settleLetters);
    }

    private void come()
    {
        Doc stranger =
            found(feature(Alliances.class).candidates().filter(one -> !seen.contains(one.text("uid"))).findFirst().orElse(null));
        List<String> messages = data("alliance").texts("applications");
        String message = messages.get(seen.size() % messages.size());
        boolean waits = feature(Alliances.class).receive(stranger.set("message", message));
        seen.add(stranger.text("uid"));
        if (waits)
        {
            feature(Mails.class).deliver(
                Doc.of("type", APPLICATION, "title", text("115022"), "fromName", stranger.text("name"), "fromUid",
                       stranger.text("uid"), "pic", stranger.text("pic"), "detail",
                       Doc.of("contents", message.isEmpty() ? text("mailApplies").replace("{0}", stranger.text("name")) : message,
                              "deal", 0, "applicantName", stranger.text("name"), "applicantPic", stranger.text("pic"),
                              "applicantPower", stranger.number("power"), "applicantId", stranger.text("uid"))));
        }
    }

    /** Those of who is no applicant any more offer nothing: the list may have decided, or another alliance. */
    void settleLetters()
    {
        player().list("mails").stream()
            .filter(mail -> mail.integer("type") == APPLICATION &&
                                !feature(Alliances.class).isApplicant(mail.doc("detail").text("applicantId")))
            .forEach(mail -> feature(Mails.class).answer(mail.text("uid")));
    }
}
