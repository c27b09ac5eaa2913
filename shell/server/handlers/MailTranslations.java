package server.handlers;

import java.net.URLDecoder;
import java.nio.charset.StandardCharsets;
import java.util.ArrayList;
import java.util.List;
import server.Doc;
import server.Feature;
import server.Json;

/** Both ways to a translation. Neither knows a language: they only mark the text, and take it for a foreign one. */
public final class MailTranslations extends Feature
{
    private static final String SOURCE_LANGUAGE = "en";

    @Override
    protected void register()
    {
        on("mail.translate", this::translateMessages);
        onWeb("/translate", MailTranslations::translateForm);
    }

    private static String translate(String text)
    {
        return "(translated) " + text;
    }

    private Doc translateMessages(Doc params)
    {
        List<Doc> results = new ArrayList<>();
        for (String uid : params.text("uids").split(","))
        {
            Doc message = player().find("mails", "uid", uid);
            if (message != null)
            {
                String translation = translate(message.text("contents"));
                results.add(Doc.of("uid", uid, "translationMsg", translation, "originalLang", SOURCE_LANGUAGE));
            }
        }
        return Doc.of("result", results);
    }

    /** The text is the form's last value; the answer is nested lists, with gaps. */
    private static String translateForm(WebRequest request)
    {
        String form = new String(request.body(), StandardCharsets.UTF_8);
        String text = URLDecoder.decode(form.substring(form.lastIndexOf('=') + 1), StandardCharsets.UTF_8);
        String source = form.contains("&tl=" + SOURCE_LANGUAGE + "&") ? "fr" : SOURCE_LANGUAGE;
        return "[[[" + Json.write(translate(text)) + "," + Json.write(text) + "]],," + Json.write(source) + ",,,,]";
    }
}
