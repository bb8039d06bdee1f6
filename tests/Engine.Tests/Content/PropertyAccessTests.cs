using Engine.Content;
using Engine.Numbers;
using Engine.Objects;

namespace Engine.Tests.Content;

public class PropertyAccessTests
{
    private sealed class Thing
    {
        [Authored]
        public float Speed { get; private set; } = 1;

        [Authored]
        public Vector3? Place { get; set; } = Vector3.Up;

        [Authored]
        public string? Text { get; set; } = "old";
    }

    [Theory]
    [InlineData("Speed", 2.5f, 2.5f)]
    [InlineData("Speed", 3, 3f)]
    [InlineData("Speed", null, 0f)]
    [InlineData("Place", null, null)]
    [InlineData("Text", "new", "new")]
    [InlineData("Text", null, null)]
    public void Properties_take_all_that_fits(string name, object? value, object? expected)
    {
        var thing = new Thing();
        var member = AuthoredType.Of(typeof(Thing)).Find(name)!;
        member.Set(thing, value);
        Assert.Equal(expected, member.Get(thing));
    }
}
