/*
 * Checks object pools at three levels: the plain generic pool, the pool of scene objects, and the
 * component that demonstrates the latter. The tests take and give back objects, then compare the
 * counts of all, lent and waiting objects with what the callbacks wrote down. Work that the pool
 * spreads over time moves on only when a test runs frames, so the number of frames before an
 * assertion is part of what is checked.
 */
using System;
using System.Collections.Generic;
using Engine;
using Engine.Assets;
using Engine.Numbers;
using Engine.Objects;
using Roded.Patterns.Pooling;
using Roded.Patterns.Pooling.Generic;
using Roded.Patterns.Pooling.Tests;

namespace Roded.Tests.Patterns;

public sealed class PoolTests : RodedTest
{
    [Fact]
    public void The_last_one_back_is_the_first_one_out()
    {
        // The factory numbers the strings from 1, so the log shows which object each callback got
        // and in what order.
        var log = new List<string>();
        var made = 0;
        var pool = new Pool<string>(() => $"{++made}", x => log.Add("create " + x), x => log.Add("get " + x), x => log.Add("release " + x));
        var (a, b) = (pool.Get(), pool.Get());
        Assert.Equal((2, 2, 0), (pool.CountAll, pool.CountActive, pool.CountInactive));
        pool.Release(a);
        // Giving back the same object twice throws, while the null below is ignored: it leaves no
        // line in the log, and the next one out is still b.
        Assert.Throws<InvalidOperationException>(() => pool.Release(a));
        pool.Release(b);
        pool.Release((string)null);
        Assert.Equal(b, pool.Get());
        Assert.Equal(["create 1", "get 1", "create 2", "get 2", "release 1", "release 2", "get 2"], log);
        // One object waits and one is lent here. Fill(3) brings the waiting ones up to three
        // instead of adding three, so two are made and the total becomes 4.
        pool.Fill(3);
        Assert.Equal((4, 3), (pool.CountAll, pool.CountInactive));
        Assert.Empty(new Pool<object>().Get(2));
    }

    [Fact]
    public void Lent_objects_stand_in_the_scene_and_wait_below_the_pool()
    {
        var template = new SceneObject("Ball");
        new SceneObject("Dot", template.Transform);
        var pool = Make<SceneObjectPool>("Pool");
        pool.Template = template;
        pool.ContainerName = "Balls";
        // Null leaves the name as it was: the container is still called Balls below.
        pool.ContainerName = null;
        pool.Transform.Position = new Vector3(5, 0, 0);

        var ball = pool.Get();
        Assert.Equal(("Ball", true, 1), (ball.Name, ball.ActiveInHierarchy, ball.Transform.ChildCount));
        Assert.False(Alive(ball.Transform.Parent));
        // The place is set while the ball has no parent. It must survive the way below the pool,
        // which stands at x = 5, and back out again.
        ball.Transform.Position = new Vector3(1, 2, 3);
        ball.GetComponent<SceneObjectPoolTag>()!.Release();
        Assert.Equal(("Balls", false), (ball.Transform.Parent!.SceneObject.Name, ball.ActiveSelf));
        Assert.Same(ball, pool.Get());
        Assert.True(new Vector3(1, 2, 3) == ball.Transform.Position);

        pool.Fill(2);
        pool.Clear();
        // Clear drops the two waiting objects, but CountAll stays at 3, so it does not tell how
        // many still exist.
        Assert.Equal((3, 0), (pool.CountAll, pool.CountInactive));
        pool.Create();
        Destroy(pool);
        Frames(1);
        Assert.True(Alive(ball));
        Assert.False(Alive(Scenes.FindObject("Balls")));
        // With its pool gone, a lent object has nowhere to return to, and releasing it leaves it
        // active.
        ball.GetComponent<SceneObjectPoolTag>()!.Release();
        Assert.True(ball.ActiveSelf);
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void All_are_set_up_before_the_first_is_lent_however_long_that_takes(bool isWatched)
    {
        Loading.IsExact = !isWatched;
        var pool = Make<SceneObjectPool>("Pool");
        pool.Template = new SceneObject("Ball");
        var ready = new List<SceneObject>();
        pool.Prepare(3, ball =>
        {
            Assert.True(ball.ActiveInHierarchy);
            // The pause makes each setup long enough to use up a frame's time. With exact loading
            // off, one ball is therefore ready after the first working frame; with it on, all
            // three are.
            System.Threading.Thread.Sleep(10);
            ready.Add(ball);
        });
        // A frame in which garbage was collected leaves no time for it.
        for (var i = 0; i < 100 && ready.Count == 0; i++)
        {
            Frames(1);
        }
        Assert.Equal(isWatched ? 1 : 3, ready.Count);
        // Get has to finish the setups still open before it lends anything, so the count is 3
        // right after it, and later frames must not set up a ball twice.
        Assert.Contains(pool.Get(), ready);
        Assert.Equal((3, 3, 2), (ready.Count, pool.CountAll, pool.CountInactive));
        Frames(2);
        Assert.Equal(3, ready.Count);
    }

    [Fact]
    public void A_pool_fills_itself_one_at_a_time_while_the_game_stands_still()
    {
        var pool = new SceneObject("Pool", onCanvas: true).AddComponent<SceneObjectPool>();
        Clock.Scale = 0;
        // The requests do not add up: the end is 3 objects, not 4, and the smaller second request
        // does not cut the first one short. Game time is stopped, so the waiting cannot depend on
        // it.
        pool.TemporalFill(3, 0.05f);
        pool.TemporalFill(1, 0.0625f);
        Frames(2, 0.0625f);
        Assert.Equal(2, pool.CountAll);
        Frames(5, 0.0625f);
        Assert.Equal(3, pool.CountAll);
        Assert.IsType<RectTransform>(pool.Get().Transform);
    }

    [Fact]
    public void The_demonstration_gives_and_takes()
    {
        var demonstration = Make<SceneObjectPoolTest>();
        demonstration.GetFive();
        // Five and one are taken and one is given back, which leaves 5 lent and 1 waiting.
        // ReturnFive then brings all 6 home.
        demonstration.Get();
        demonstration.Release();
        var pool = demonstration.GetComponent<SceneObjectPool>()!;
        Assert.Equal((5, 1, "TestPool"), (pool.CountActive, pool.CountInactive, pool.ContainerName));
        demonstration.ReturnFive();
        Assert.Equal(6, pool.CountInactive);
        Assert.Empty(Complaints);
    }
}
