using System.Collections.Generic;
using System.Linq;
using Engine.Assets;
using Engine.Objects;
using Engine.Screen.Letters;
using Roded.Flow;
using Roded.Localization;
using Roded.Localization.Interop;
using Roded.Localization.Locales;
using Roded.Services;

namespace Roded.Tests.Flow;

public sealed class DialogViewTests : RodedTest
{
    [Theory]
    [InlineData("Hello", "Come\\nin", "Hello|Come\nin|")]
    [InlineData("Hello", null, "||Hello")]
    [InlineData("", "Come in", "||Come in")]
    [InlineData(7, "Come in", "||Come in")]
    [InlineData(null, null, "||")]
    public void One_text_alone_has_a_place_of_its_own(object title, string message, string expected)
    {
        var dialog = Show(new() { ["TITLE"] = title, ["MESSAGE"] = message });
        Assert.Equal(expected, Read(dialog));
    }

    [Fact]
    public void A_sign_speaks_another_language_with_the_player()
    {
        Write("Configs/Localization.json", """{ "SupportedLocales": ["en", "ja", "zh"] }""");
        Write("Configs/Localization/en/strings.json", """{ "LOST": "Ball lost!" }""");
        Write("Configs/Localization/ja/strings.json", """{ "LOST": "まいごの␠ボール！" }""");
        Write("Configs/Localization/zh/strings.json", """{ "LOST": "球␠丢了！" }""");
        var language = new LocalizationService([], new EditorInterop());
        CoreServices.Set<ILocalizationService>(language);
        var dialog = Show(new() { ["IS_LOCALIZED"] = true, ["TITLE"] = "LOST" });
        foreach (var (locale, expected) in new[] { ("en", "Ball lost!"), ("ja", "まいごの ボール！"), ("zh", "球丢了！") })
        {
            language.Locale = Locale.Parse(locale);
            Assert.Equal("||" + expected, Read(dialog));
        }
    }

    private DialogView Show(Dictionary<string, object> parameters)
    {
        Write("Dialog.template.json", """
            {
              "components": [{ "type": "DialogView", "Title": "Title", "Message": "Message", "SingleMessage": "Single" }],
              "children": [{ "name": "Title", "components": ["WorldText"] }, { "name": "Message", "components": ["WorldText"] }, { "name": "Single", "components": ["WorldText"] }]
            }
            """);
        var dialog = Instantiate(Resources.Load<SceneObject>("Dialog")).GetComponent<DialogView>();
        dialog.OnViewLoaded(parameters);
        return dialog;
    }

    private static string Read(DialogView dialog) => string.Join('|', dialog.GetComponentsInChildren<WorldText>(true).Select(static text => text.Text));
}
