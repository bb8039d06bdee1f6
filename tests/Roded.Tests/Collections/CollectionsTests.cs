using System;
using System.Collections.Generic;
using System.Linq;
using System.Reflection;
using Engine.Numbers;
using Engine.Objects;
using Roded.Collections;

namespace Roded.Tests.Collections;

public sealed class CollectionsTests : RodedTest
{
    [Fact]
    public void A_bag_shows_everything_before_it_repeats()
    {
        var source = new List<string> { "a", "b", "c" };
        var bag = new ShuffleBag<string>(source);
        string last = null;
        for (var round = 0; round < 50; round++)
        {
            var drawn = new[] { bag.GetNext(), bag.GetNext(), bag.GetNext() };
            Assert.Equal(source, drawn.Order());
            Assert.NotEqual(last, drawn[0]);
            last = drawn[2];
        }
        source.Clear();
        Assert.Null(bag.GetNext());
        bag.Add("extra");
        Assert.Equal("extra", bag.GetNext());
        source.Add("only");
        Assert.Equal(("only", "only", 0), (bag.GetNext(), bag.GetNext(), bag.Count));
    }

    [Fact]
    public void A_history_keeps_the_newest()
    {
        var queue = new FixedSizedQueue<int>(3);
        foreach (var item in new[] { 1, 2, 3, 4 })
        {
            queue.Enqueue(item);
        }
        Assert.Equal([2, 3, 4], queue);
        queue.Limit = 1;
        queue.Limit = 3;
        Assert.Equal([4], queue);
        Assert.Equal(5, new FixedSizedQueue<int>(Enumerable.Range(0, 5)).Limit);
        Assert.Throws<ArgumentOutOfRangeException>(() => new FixedSizedQueue<int>(-1));
    }

    [Fact]
    public void Things_are_ordered_by_what_tells_them_apart()
    {
        var numbers = new List<int> { 3, 4, 13, 12 };
        numbers.Sort(new PredicateComparer<int>(x => x % 2 == 0, null, x => x > 10));
        Assert.Equal([12, 4, 13, 3], numbers);

        FieldInfo[] fields = [typeof(Vector3).GetField("Y"), null, typeof(Vector3).GetField("X")];
        Array.Sort(fields, new FieldInfoNameComparer(StringComparison.Ordinal));
        Assert.Equal([null, "X", "Y"], fields.Select(field => field?.Name));

        var (near, far, gone) = (Make<Thing>("b"), Make<Thing>("a"), Make<Thing>("0"));
        near.Transform.Position = new Vector3(0, 0, 4);
        Assert.True(new ComponentDistanceComparer { Origin = new Vector3(0, 0, 5) }.Compare(near, far) < 0);
        Assert.Throws<ArgumentNullException>("y", () => new ComponentDistanceComparer().Compare(near, null));
        var byName = new ObjectNameComparer(StringComparison.Ordinal);
        Assert.True(byName.Compare(far.SceneObject, near.SceneObject) < 0);
        Destroy(gone.SceneObject);
        Assert.Equal((1, 0), (byName.Compare(far.SceneObject, gone.SceneObject), byName.Compare(null, gone.SceneObject)));
        Assert.Throws<ArgumentNullException>("x", () => new ComponentDistanceComparer().Compare(gone, near));
    }

    [Fact]
    public void Each_template_has_one_copy()
    {
        var template = new SceneObject("Cup");
        var cache = new InstanceCache<SceneObject>();
        var copy = cache.GetInstance(template);
        Assert.Same(copy, cache.GetInstance(template));
        Assert.Same(template, cache.GetAsset(copy));
        Assert.Null(cache.GetAsset(template));
        DestroyNow(copy);
        copy = cache.GetInstance(template);
        Assert.Same(copy, Assert.Single(cache.Instances));
        DestroyNow(template);
        Assert.Throws<ArgumentNullException>("asset", () => cache.GetInstance(template));
        cache.Dispose();
        Assert.False(Alive(copy));
        Assert.Throws<ObjectDisposedException>(cache.Dispose);
    }

    [Fact]
    public void Items_are_found_by_a_key_that_is_read_off_them()
    {
        var dogs = new GenericKeyedCollection<char, string>(name => name[0]) { "Dorvo", "Lirra" };
        Assert.Equal("Lirra", dogs['L']);
        var set = new HashSet<SceneObject>(new InstanceIDEqualityComparer<SceneObject>()) { new("a") };
        Assert.DoesNotContain(new SceneObject("a"), set);
    }

    private sealed class Thing : SceneComponent;
}
