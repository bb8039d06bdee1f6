using System.Linq;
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
}
