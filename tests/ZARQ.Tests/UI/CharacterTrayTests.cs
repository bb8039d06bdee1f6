using System.Linq;
using Engine.Assets;
using Engine.Objects;
using ZARQ.Characters;
using ZARQ.UI;
using ZARQ.Worlds;

namespace ZARQ.Tests.UI;

/// <summary>Which cards the tray of pups shows where, and in which order.</summary>
public sealed class CharacterTrayTests : GameTest
{
    private CharacterTrayScrollItemController MakeList(params string[] cards)
    {
        Write("Tray.template.json", $$"""
            {
              "components": [{ "type": "ScrollData", "ShouldSortComponentList": false }],
              "children": [
                { "name": "Begin", "at": [-500, 0, 0] }, { "name": "End", "at": [500, 0, 0] },
                {{string.Join(", ", cards.Select(static (card, i) => $$"""{ "name": "{{i}}", "components": [{ "type": "CharacterTrayScrollDataItem", "ToBeDisplayed": "{{i}}/Card", "m_CTCard": "{{i}}/Card" }], "children": [{ "name": "Card", "components": ["BoxCollider", { "type": "CTCard", {{card}} }] }] }"""))}},
                { "name": "List", "components": [{ "type": "CharacterTrayScrollItemController", "InitialScrollData": ".", "_beginClippingPoint": "Begin", "_endClippingPoint": "End" }] }
              ]
            }
            """);
        return Instantiate(Resources.Load<SceneObject>("Tray")).GetComponentInChildren<CharacterTrayScrollItemController>();
    }

    [Theory]
    [InlineData("DORVO", "HARBOR_VALE", Location.Spirehold, true)]
    [InlineData("DORVO", "JUNGLE", Location.WendrosJungle, true)]
    [InlineData("DORVO", "SAUR_VALE", Location.Saurvale_Hub, false)]
    [InlineData("DINO_GRUMO", "SAUR_VALE", Location.Saurvale_Hub, true)]
    [InlineData("DINO_GRUMO", "HARBOR_VALE", Location.Spirehold, false)]
    public void Pups_are_shown_where_they_are_at_home(string pup, string world, Location location, bool isShown)
    {
        var list = MakeList($"\"m_CharacterName\": \"{pup}\"");
        Assert.Equal(isShown, list.IsAtHome(list.Transform.Root.GetComponentInChildren<CTCard>(includeInactive: true), (World)world, location));
    }

    [Fact]
    public void Those_who_matter_most_come_first_and_those_who_are_still_to_come_last()
    {
        var coming = GameConstants.Characters[GameConstants.ComingSoonCharactersKey];
        coming.AddRange([CharacterName.PELKO, CharacterName.GRUMO]);
        try
        {
            const string Everywhere = ", \"m_ShowInAllWorldTrays\": true";
            var list = MakeList($"\"m_CharacterName\": \"PELKO\"{Everywhere}", $"\"m_CharacterName\": \"DORVO\"{Everywhere}", $"\"m_CharacterName\": \"GRUMO\"{Everywhere}", $"\"m_CharacterName\": \"LIRRA\"{Everywhere}, \"m_IsPriority\": true");
            Assert.Equal([CharacterName.LIRRA, CharacterName.DORVO, CharacterName.GRUMO, CharacterName.PELKO], list.ScrollData.ComponentList.Cast<CharacterTrayScrollDataItem>().Select(static item => item.CTCard.CharacterName));
        }
        finally
        {
            coming.Clear();
        }
    }
}
