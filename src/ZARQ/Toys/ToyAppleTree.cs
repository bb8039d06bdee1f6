using Engine.Motion;
using Engine.Numbers;
using Engine.Objects;

namespace ZARQ.Toys;

/// <summary>Gives an apple at each touch, which hops into the basket.</summary>
public sealed class ToyAppleTree : Toy
{
    [Authored]
    private SceneObject _apple;

    [Authored, Needed]
    private ToyBasket _basket;

    /// <summary>The place of the apples, relative to the tree.</summary>
    [Authored]
    private Vector3 _branch = new(0, 2.6f, -1.5f);

    public override void Touch()
    {
        base.Touch();
        var apple = Instantiate(_apple).Transform;
        var (from, to) = (Transform.Position + _branch + Vector3.Right * SharedRandom.Range(-0.9f, 0.9f), _basket.Transform.Position + Vector3.Up * 0.6f);
        apple.Position = from;
        apple.TweenPath([from, (from + to) / 2 + Vector3.Up * 1.8f, to], 0.8f).WithEase(Ease.InQuad).OnCompleted(() =>
        {
            Destroy(apple.SceneObject);
            _basket.Take();
        });
    }
}
