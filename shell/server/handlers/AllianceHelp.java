package server.handlers;

import java.time.Duration;
import java.util.ArrayList;
import java.util.List;
import server.Doc;
import server.Feature;

/** The members who help the player's queues, one after the other. The last of them then asks for help himself. */
public final class AllianceHelp extends Feature
{
    private record Member(String uid, String name)
    {
    }

    private static final List<Member> HELPERS =
        List.of(new Member("1000002", "Mirela"), new Member("1000003", "Tobren"), new Member("1000004", "Isolde"));
    private static final Duration PAUSE = Duration.ofSeconds(45);
    /** A help saves a hundredth of the job, and at least this. */
    private static final Duration LEAST_SAVED = Duration.ofMinutes(1);

    private final List<Doc> requests = new ArrayList<>(); // of others, which the player has not answered

    @Override
    protected void register()
    {
        on("al.callhelp", this::callHelp);
        on("al.renderhelp", params -> {
            requests.removeIf(request -> request.text("helpId").equals(params.text("helpId")));
            return new Doc();
        });
        on("al.helpall", params -> {
            requests.clear();
            return new Doc();
        });
        on("al.stamina.showhelp", params -> Doc.of("helps", requests));
        onLogIn(data -> {
            if (isMember())
            {
                data.doc("alliance").set("helpcount", requests.size());
            }
        });
    }

    private boolean isMember()
    {
        return !player().doc("user").text("allianceId").isEmpty();
    }

    private Doc callHelp(Doc params)
    {
        require(isMember());
        Doc queue = feature(Queues.class).byUuid(params.text("queueId"));
        // A job that has just ended needs none.
        if (Queues.isBusy(queue) && queue.integer("isHelped") == 0)
        {
            queue.set("isHelped", 1);
            Doc job = queue.doc("itemObj");
            after(PAUSE, () -> help(queue, job, 1));
        }
        return new Doc();
    }

    private void help(Doc queue, Doc job, int count)
    {
        if (queue.doc("itemObj") != job || feature(Queues.class).isOver(queue))
        {
            return;
        }
        Member helper = HELPERS.get(count - 1);
        long share = (queue.number("updateTime") - queue.number("startTime")) / 100;
        feature(Queues.class).hurry(queue, Duration.ofMillis(Math.max(share, LEAST_SAVED.toMillis())));
        push("push.al.help.update",
             queue.pick("type", "updateTime")
                 .setAll(Doc.of("queueId", queue.text("uuid"), "senderId", player().doc("user").text("uid")))
                 .setAll(Doc.of("itemId", job.text("itemId"), "level", job.integer("level") + 1))
                 .setAll(Doc.of("helpName", helper.name(), "nowCount", count, "maxCount", HELPERS.size())));
        after(PAUSE, count < HELPERS.size() ? () -> help(queue, job, count + 1) : () -> ask(helper));
    }

    private void ask(Member member)
    {
        Doc request = Doc.of("helpId", newUuid("help"), "senderId", member.uid(), "name", member.name(), "mainLv", 9);
        requests.add(request);
        push("push.al.help.new", request);
    }
}
