using System.Collections.Generic;
using System.Linq;
using Engine.Assets;
using Engine.Objects;
using Engine.Screen.Letters;
using Roded.Flow;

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
        Write("Dialog.template.json", """
            {
              "components": [{ "type": "DialogView", "Title": "Title", "Message": "Message", "SingleMessage": "Single" }],
              "children": [{ "name": "Title", "components": ["WorldText"] }, { "name": "Message", "components": ["WorldText"] }, { "name": "Single", "components": ["WorldText"] }]
            }
            """);
        var dialog = Instantiate(Resources.Load<SceneObject>("Dialog")).GetComponent<DialogView>();
        dialog.OnViewLoaded(new Dictionary<string, object> { ["TITLE"] = title, ["MESSAGE"] = message });
        Assert.Equal(expected, string.Join('|', dialog.GetComponentsInChildren<WorldText>(true).Select(static text => text.Text)));
    }
}
