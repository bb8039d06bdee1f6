using System.Collections.Generic;
using System.Linq;
using Engine.Objects;
using Roded.Localization;
using Roded.Localization.Interop;
using Roded.Localization.Locales;
using Roded.Networking;
using Roded.Services;
using Roded.UI;
using Roded.UI.Views.Dialogs;

namespace Roded.Tests.UI;

public sealed class DialogTests : KitTest
{
    private const string Dialog = """
        {
            "rect": {},
            "components": [{
                "type": "DialogPromptView", "_message": "Message/Text", "_title": "Title/Text", "_cancelButton": "Buttons/Cancel", "_confirmButton": "Buttons/Confirm",
                "_closeButton": "Close", "_buttonsContainer": "Buttons", "_messageContainer": "Message", "_titleContainer": "Title",
                "_scrollableMessage": "Scroll/Lines", "_scrollableMessageContainer": "Scroll"
            }],
            "children": [
                { "name": "Title", "rect": {}, "children": [{ "name": "Text", "rect": {}, "components": ["ZUIText"] }] },
                { "name": "Message", "rect": {}, "children": [{ "name": "Text", "rect": {}, "components": ["ZUIText"] }] },
                {
                    "name": "Buttons", "rect": {},
                    "children": [
                        { "name": "Cancel", "rect": {}, "components": ["ZUIImage", { "type": "ZUIButton", "_text": "Buttons/Cancel/Label" }], "children": [{ "name": "Label", "rect": {}, "components": ["ZUIText"] }] },
                        { "name": "Confirm", "rect": {}, "components": ["ZUIImage", { "type": "ZUIButton", "_text": "Buttons/Confirm/Label" }], "children": [{ "name": "Label", "rect": {}, "components": ["ZUIText"] }] }
                    ]
                },
                { "name": "Close", "rect": {}, "components": ["ZUIImage", "ZUIButton"] },
                {
                    "name": "Scroll", "rect": {},
                    "children": [
                        { "name": "Lines", "rect": {}, "components": [{ "type": "ZUITextContent", "_textPool": "Scroll/Pool" }] }, { "name": "Pool", "rect": {}, "components": ["ZUITextPool"] }
                    ]
                }
            ]
        }
        """;

    [Fact]
    public void Only_what_was_asked_for_is_shown()
    {
        var builder = new DialogBuilder { MessageText = @"One\nTwo", IsCloseButtonActive = false };
        builder.Confirmed += () => HeardOnes.Add("confirmed");
        builder.AddButton("Maybe", () => HeardOnes.Add("maybe"));
        builder.AddButton("Maybe", () => HeardOnes.Add("never"));
        var view = Show(builder);
        Assert.Equal("One\nTwo", view.MessageText.Value);
        Assert.Equal(["Message", "Buttons", "Confirm", "MaybeButton"], Shown(view));

        var (confirm, maybe) = (Find(view, "Buttons/Confirm"), Find(view, "Buttons/MaybeButton"));
        Assert.Equal(("", "Maybe"), (confirm.Text.Value, maybe.Text.Value));
        confirm.OnSubmitted();
        maybe.OnSubmitted();
        Frames(60);
        Assert.Equal("confirmed maybe", Heard);
    }

    [Fact]
    public void Without_internet_some_questions_can_not_be_answered()
    {
        RodedInternetReachability.Instance.InternetIsReachableCallback("true");
        var view = Show(new DialogBuilder { MessageText = "Buy?", ConfirmButtonText = "Yes", IsInternetEnabled = true });
        var confirm = Find(view, "Buttons/Confirm");
        RodedInternetReachability.Instance.InternetIsReachableCallback("false");
        Assert.EndsWith("\n\nBuy?", view.MessageText.Value, System.StringComparison.Ordinal);
        Assert.False(confirm.CanInteract);
        RodedInternetReachability.Instance.InternetIsReachableCallback("true");
        Assert.Equal("Buy?", view.MessageText.Value);
        Assert.True(confirm.CanInteract);

        view.CloseView(view.Parameters);
        RodedInternetReachability.Instance.InternetIsReachableCallback("false");
        Assert.Equal("Buy?", view.MessageText.Value);
    }

    [Fact]
    public void An_open_dialog_speaks_another_language_with_the_player()
    {
        Write("Configs/Localization.json", """{ "SupportedLocales": ["en", "ja"] }""");
        Write("Configs/Localization/en/strings.json", """{ "ASK": "Go on?", "STORY": "Once\nupon a time" }""");
        Write("Configs/Localization/ja/strings.json", """{ "ASK": "つづける？", "STORY": "むかし␠むかし" }""");
        var language = new LocalizationService([], new EditorInterop());
        CoreServices.Set<ILocalizationService>(language);
        var view = Show(new DialogBuilder { IsLocalized = true, MessageText = "ASK", ScrollMessageText = "STORY" });
        Assert.Equal(["Go on?", "Once", "upon a time"], Texts());
        language.Locale = Locale.Parse("ja");
        Assert.Equal(["つづける？", "むかし むかし"], Texts());
        DestroyNow(view.SceneObject);
        language.Locale = Locale.Parse("en");

        IEnumerable<string> Texts() => view.GetComponentsInChildren<ZUIText>(includeInactive: false).Select(static label => label.Value).Where(static text => text.Length > 0);
    }

    private DialogPromptView Show(DialogBuilder builder)
    {
        Write("Dialog.template.json", Dialog);
        var view = Instantiate(Engine.Assets.Resources.Load<SceneObject>("Dialog"), Canvas.Transform).GetComponent<DialogPromptView>();
        var parameters = builder.CreateFlowParameters();
        view.OnViewLoaded(parameters);
        view.OpenView(parameters);
        return view;
    }

    private static ZUIButton Find(DialogPromptView view, string path) => view.Transform.Find(path).GetComponent<ZUIButton>();

    private static List<string> Shown(DialogPromptView view)
    {
        var shown = new List<string>();
        foreach (var part in view.GetComponentsInChildren<Transform>(includeInactive: false))
        {
            if (part != view.Transform && part.SceneObject.Name is not ("Text" or "Label"))
            {
                shown.Add(part.SceneObject.Name);
            }
        }
        return shown;
    }
}
