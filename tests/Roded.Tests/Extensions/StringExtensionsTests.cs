using System;
using Roded.Extensions;

namespace Roded.Tests.Extensions;

public sealed class StringExtensionsTests
{
    [Theory]
    [InlineData("helloWorld", "helloWorld", "HelloWorld", "hello_world", "hello-world", "HELLO_WORLD", "Hello World")]
    [InlineData("hello_world", "helloWorld", "HelloWorld", "hello_world", "hello-world", "HELLO_WORLD", "Hello World")]
    [InlineData("XMLParser", "xmlParser", "XmlParser", "xml_parser", "xml-parser", "XML_PARSER", "Xml Parser")]
    [InlineData("abc1def", "abc1Def", "Abc1Def", "abc_1_def", "abc-1-def", "ABC_1_DEF", "Abc 1 Def")]
    [InlineData("MY_ASSET_2", "myAsset2", "MyAsset2", "my_asset_2", "my-asset-2", "MY_ASSET_2", "My Asset 2")]
    [InlineData("aB", "aB", "AB", "a_b", "a-b", "A_B", "A B")]
    [InlineData("-foo-bar", "FooBar", "FooBar", "_foo_bar", "-foo-bar", "_FOO_BAR", " Foo Bar")]
    public void Names_change_their_case(string text, string camel, string pascal, string snake, string kebab, string constant, string title)
    {
        Assert.Equal(camel, text.ToCamelCaseInvariant());
        Assert.Equal(pascal, text.ToPascalCaseInvariant());
        Assert.Equal(snake, text.ToSnakeCaseInvariant());
        Assert.Equal(kebab, text.ToKebabCaseInvariant());
        Assert.Equal(constant, text.ToConstantCaseInvariant());
        Assert.Equal(title, text.ToTitleCaseInvariant(' '));
    }

    [Theory]
    [InlineData("MY_ASSET_2", "MyAsset2")]
    [InlineData("FIRE_TRUCK", "FireTruck")]
    [InlineData("my__asset", "MyAsset")]
    [InlineData("x1_y2", "X1Y2")]
    public void Members_name_assets(string member, string asset) => Assert.Equal(asset, member.EnumToAssetName());

    [Theory]
    [InlineData("MyAsset2", "MY_ASSET_2")]
    [InlineData("Asset22", "ASSET_22")]
    [InlineData("A2B", "A_2B")]
    [InlineData("My_Asset", "MY__ASSET")]
    [InlineData("ABC", "A_B_C")]
    public void Assets_name_members(string asset, string member) => Assert.Equal(member, asset.AssetNameToEnum());

    [Fact]
    public void Console_colours_become_tags_or_go()
    {
        Assert.Equal("<color=red>Error</color>", "[91mError".ConvertAnsiColorToRichText());
        Assert.Equal("<color=white>[91mError</color>", "[91mError[0m".ConvertAnsiColorToRichText());
        Assert.Equal("", "[92m".ConvertAnsiColorToRichText());
        Assert.Equal("Done", "Done[92m[0m".TrimEndAnsiColors());
        Assert.Equal("Done[0m", "Done[0m[92m".TrimEndAnsiColors());
    }

    [Fact]
    public void Texts_are_cut_with_their_mark_counted()
    {
        Assert.Equal("a...", "abcdef".Truncate(4, "..."));
        Assert.Equal("abcdef", "abcdef".Truncate(6, "..."));
        Assert.Throws<ArgumentOutOfRangeException>(() => "abcdef".Truncate(2, "..."));
        Assert.True("a.png".EndsWithAnyOf(StringComparison.CurrentCulture, ".jpg", ".png"));
        Assert.False("a.gif".EndsWithAnyOf(StringComparison.CurrentCulture, ".jpg", ".png"));
    }
}
