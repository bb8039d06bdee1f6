using System.Collections.Generic;
using Engine.Assets;
using Engine.Objects;
using Roded.Utilities;

namespace Roded.Tests.Utilities;

public sealed class SyncAddressablesTests : RodedTest
{
    [Fact]
    public void Copies_stay_until_somebody_lets_go_of_their_key()
    {
        Write("Ball.template.json", """{ "at": [1, 0, 0] }""");
        var shelf = new SceneObject("Shelf") { Transform = { Position = new(5, 0, 0) } };
        var template = SyncAddressables.LoadAsset<SceneObject>("Ball");
        var (near, far) = (SyncAddressables.Instantiate("Ball", shelf.Transform), SyncAddressables.Instantiate("Ball", shelf.Transform, inWorldSpace: true));
        Assert.Equal((6, 1), (near.Transform.Position.X, far.Transform.Position.X));
        Assert.Same(template, SyncAddressables.LoadAsset<SceneObject>("Ball"));
        Assert.Null(SyncAddressables.LoadAsset<SceneObject>("Moon"));
        SyncAddressables.Release("Ball");
        Frames(1);
        Assert.Equal((false, false, true), (Alive(near), Alive(far), Alive(template)));
    }

    [Theory]
    [InlineData(0, "completed")]
    [InlineData(1, "cancelled")]
    [InlineData(2, "cancelled")]
    public void A_load_is_called_off_once_or_comes(int cancels, string expected)
    {
        Write("Ball.template.json", "{}");
        var told = new List<string>();
        var load = new CancelableAsyncOperationHandle<SceneObject>(Loading.LoadAsync<SceneObject>("Ball"));
        load.Completed += _ => told.Add("completed");
        load.Cancelled += _ => told.Add("cancelled");
        for (var i = 0; i < cancels; i++)
        {
            load.Cancel(isDestructive: false);
        }
        Until(() => told.Count > 0);
        Frames(5);
        Assert.Equal([expected], told);
    }
}
