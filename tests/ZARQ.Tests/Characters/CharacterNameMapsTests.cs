using ZARQ.Characters;

namespace ZARQ.Tests.Characters;

public sealed class CharacterNameMapsTests
{
    [Fact]
    public void A_second_entry_for_a_pup_goes_to_the_next_one()
    {
        var lines = new CharacterNameToStringDictionary();
        foreach (var line in new[] { "woof", "yip" })
        {
            lines.KeyValuePairList.Add(new CharacterNameToStringPair { Key = CharacterName.DORVO, Value = line });
        }
        lines.AfterRead();
        Assert.Equal(("woof", "yip"), (lines[CharacterName.DORVO], lines[CharacterName.TAMBLO]));
    }
}
