using System;
using System.Collections.Generic;
using System.Linq;
using Engine.Objects;
using Roded.Localization;
using Roded.Services;
using Roded.Settings;
using Roded.UserData;

namespace Play;

/// <summary>The page on privacy names all data that leave the device, for each choice of servers.</summary>
[Collection(Collection)]
public sealed class PrivacyTests : TownInside
{
    private static readonly SharedData[] s_kinds = [SharedData.Progress, SharedData.Events, SharedData.Crashes, SharedData.Settings, SharedData.Advertisements, SharedData.Worlds, SharedData.Address];

    [Fact]
    public void The_page_names_each_kind_of_server_in_every_combination_and_language()
    {
        Start();
        var localization = CoreServices.Get<ILocalizationService>();
        var page = DataAsset.Create<PrivacyPolicyConfiguration>();
        page.Load();
        var texts = localization.SupportedLocales.ToDictionary(static locale => locale.ID, _ => new Dictionary<SharedData, string[]>());
        for (var named = SharedData.Nothing; named <= SharedData.Everything; named++)
        {
            foreach (var kind in s_kinds)
            {
                Sharing.SetServer(kind, (named & kind) != 0 ? "https://houndsquad.example/" : "");
            }
            foreach (var locale in localization.SupportedLocales)
            {
                localization.Locale = locale;
                texts[locale.ID][named] = page.Text.Split('\n');
            }
        }

        Assert.Equal(["en", "fr", "ja"], texts.Keys.Order());
        Assert.All(texts.Values, text =>
        {
            Assert.All(text, entry => Assert.Equal(texts["en"][entry.Key].Length, entry.Value.Length));
            Assert.All(text, entry => Assert.All(s_kinds.Where(kind => (entry.Key & kind) == 0), kind => Assert.NotEmpty(text[entry.Key | kind].Except(entry.Value))));
        });
        Assert.All(texts["en"], static entry =>
        {
            Assert.Equal((entry.Key & SharedData.Advertisements) == 0, Says("no advertisements"));
            Assert.Equal(entry.Key == SharedData.Nothing, Says("tells nothing to us or to anybody else"));
            Assert.Equal((entry.Key & SharedData.Anything) != 0, Says("take your agreement back at any time"));

            bool Says(string words) => Array.Exists(entry.Value, line => line.Contains(words, StringComparison.Ordinal));
        });
    }
}
