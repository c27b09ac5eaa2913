package server.handlers;

import java.time.Duration;
import java.util.LinkedHashMap;
import java.util.List;
import java.util.Locale;
import java.util.Map;
import server.Doc;
import server.Feature;

/** Who speaks in his alliance's channel or writes to somebody is answered, after half a minute. */
public final class Answers extends Feature
{
    private static final Duration PAUSE = Duration.ofSeconds(30);
    private static final String CHANNEL = "";

    private record Question(String words, long due)
    {
    }

    private final Map<String, Question> open = new LinkedHashMap<>(); // by whom it was put to
    private int given;

    @Override
    protected void register()
    {
        happens("answer", params -> answer(found(open.keySet().stream().findFirst().orElse(null))));
        onLeisure(() -> {
            if (open.values().stream().anyMatch(question -> question.due <= now()))
            {
                letHappen("answer");
            }
        });
        onMembership(() -> open.remove(CHANNEL));
        onDone("al.msg", () -> {
            Doc message = feature(Chats.class).lastWords();
            if (message.integer("post") == 0)
            {
                hear(CHANNEL, message.text("msg"));
            }
        });
        onDone("mail.send", this::hearLetter);
    }

    /** The first question of several tells when; the last one, what. */
    private void hear(String partner, String words)
    {
        Question former = open.get(partner);
        open.put(partner, new Question(words, former == null ? now() + PAUSE.toMillis() : former.due));
    }

    private void hearLetter()
    {
        List<Doc> mails = player().list("mails");
        Doc letter = mails.isEmpty() ? new Doc() : mails.get(mails.size() - 1);
        String partner = letter.text("fromUid");
        // Nobody has a name that nobody knows.
        boolean isKnown = !partner.startsWith("player-") && !partner.equals(uid());
        if (letter.has("toUid") && letter.integer("type") == Mails.SENT && isKnown)
        {
            hear(partner, letter.text("contents"));
        }
    }

    private void answer(String partner)
    {
        String words = answerTo(open.remove(partner).words);
        if (partner.equals(CHANNEL))
        {
            feature(Chats.class).say(feature(Allies.class).anybody(), words);
            return;
        }
        Doc writer = feature(Profiles.class).briefly(partner);
        feature(Mails.class).deliver(writer.pick("pic", "picVer")
                                         .setAll(Doc.of("type", Mails.RECEIVED, "fromUid", partner, "fromName", writer.text("name"),
                                                        "alliance", writer.text("abbr"), "title", "", "contents", words)));
    }

    /** The first of the subjects that the words touch has the lines, of which each comes in its turn. */
    private String answerTo(String words)
    {
        String heard = words.toLowerCase(Locale.ROOT);
        List<Doc> subjects = data("chat").list("answers");
        Doc subject = subjects.stream()
                          .filter(one -> List.of(one.text("to").split("\\|")).stream().anyMatch(heard::contains))
                          .findFirst().orElseThrow();
        List<String> lines = subject.texts("lines");
        return lines.get(given++ % lines.size());
    }
}
