using System.Linq;
using Engine.Assets;
using ZARQ.Characters;
using ZARQ.Store;
using ZARQ.Worlds;

namespace ZARQ.Tests.Store;

public sealed class PackDefinitionTests : GameTest
{
    [Fact]
    public void Each_item_leads_to_its_packs_and_what_nobody_knows_is_told()
    {
        Write("Configs/PackDefinition.json", """{ "PACKS": { "Hats": ["Straw", "", 7], "DinoPack": ["DinoTamblo"], "Dorvo": [], "Broken": "Straw" }, "DISABLED_PACKS": ["Hats"] }""");
        var packs = PackDefinition.Instance;
        Assert.Equal(("Hats", true, "Straw"), (packs.GetPackForItem("Straw").Name, packs.GetPack("Hats").IsDisabled, packs.GetPack("Hats").Items.Single().Name));
        Assert.Equal("Hats", packs.GetPackForItem("7").Name);
        Assert.Equal((CharacterName.DINO_TAMBLO, "DinoPack"), (ZARQStore.GetUnlockCharacterFromPackName("DinoPack"), GameConstants.GetPackName(CharacterName.DINO_TAMBLO)));
        Assert.Empty(Complaints);
        // It is called like its pack.
        Assert.Equal("Dorvo", packs.GetPackForItem("Dorvo").Name);
        Assert.Null(packs.GetPackForItem("Moon"));
        Assert.Equal(3, Complaints.Count);
    }

    [Fact]
    public void The_newest_pack_is_the_last_whose_pup_can_be_played()
    {
        Write("Order.asset.json", """{ "type": "ExpansionPackDefinition", "m_PackReleaseOrder": ["Tamblo", "DinoTamblo", "Moon"] }""");
        var packs = Resources.Load<ExpansionPackDefinition>("Order");
        var coming = GameConstants.Characters[GameConstants.ComingSoonCharactersKey];
        Assert.Equal("DinoTamblo", packs.LatestReleasedPack);
        try
        {
            coming.Add(CharacterName.DINO_TAMBLO);
            Assert.Equal("Tamblo", packs.LatestReleasedPack);
            ZARQStore.AreUnreleasedPacksActive = true;
            Assert.Equal("Moon", packs.LatestReleasedPack);
        }
        finally
        {
            (ZARQStore.AreUnreleasedPacksActive, _) = (false, coming.Remove(CharacterName.DINO_TAMBLO));
        }
    }
}
