/*
 * Pins down how the two kinds of singleton come to life and end: components that live on a scene
 * object, and plain objects. Reading Instance makes the object if there is none, while
 * IsInstanceNull only looks. The private types at the end give each kind a minimal subject, and
 * their instances are static state that the tests share.
 */
using Engine;
using Engine.Objects;
using Roded.Attributes;
using Roded.Patterns.Singleton;

namespace Roded.Tests.Patterns;

public sealed class SingletonTests : RodedTest
{
    [Fact]
    public void A_component_is_made_on_first_use_and_stays()
    {
        Assert.True(Manager.IsInstanceNull);
        var made = Manager.Instance;
        Assert.Equal(("Manager", Scenes.Kept), (made.SceneObject.Name, made.SceneObject.Scene));
        Assert.Same(made, Manager.Instance);

        Destroy(made.SceneObject);
        Assert.True(Manager.IsInstanceNull);
        // A scene object that already bears the type's name is used as the home of the component,
        // so nothing new is put into the kept scene.
        var prepared = new SceneObject("Manager");
        Assert.Same(prepared, Manager.Instance.SceneObject);
    }

    [Fact]
    public void The_newest_component_is_the_one()
    {
        var (first, second) = (Make<Manager>("A"), Make<Manager>("B"));
        Assert.Same(second, Manager.Instance);
        // Destroying the older component must not clear the reference to the newer one. A
        // component placed by hand also stays in its own scene.
        DestroyNow(first);
        Assert.Same(second, Manager.Instance);
        Assert.NotSame(Scenes.Kept, second.SceneObject.Scene);
        DestroyNow(second);
        Assert.NotSame(second, Manager.Instance);
    }

    [Fact]
    public void Nothing_is_made_while_the_game_ends()
    {
        Manager atTheEnd = null;
        App.Quitting += () => atTheEnd = Manager.Instance;
        App.End();
        Assert.Null(atTheEnd);
    }

    [Fact]
    public void A_plain_one_is_set_up_once_until_it_is_cleared()
    {
        var plain = Plain.Instance;
        // Instance has been read twice by now, yet Initialize ran once.
        Assert.Equal(1, Plain.Instance.SetUps);
        plain.Clear();
        Assert.True(Plain.IsInstanceNull);
        Plain.PrewarmInstance();
        Assert.NotSame(plain, Plain.Instance);
        // The instance is static and would outlive this test, so it is cleared at the end.
        Plain.Instance.Clear();
    }

    [Theory]
    [InlineData("/Some/Where", "Some/Where")]
    [InlineData("//Some", "/Some")]
    [InlineData("", null)]
    public void Resource_paths_lose_one_leading_slash(string given, string path)
    {
        // One slash is cut, so "//Some" keeps its second. An empty path becomes null and leaves a
        // complaint.
        Assert.Equal(path, new ResourcePathAttribute(given).Path);
        Assert.Equal(path is null ? ["Invalid path (empty/null)."] : [], Complaints);
    }

    private sealed class Manager : SingletonComponent<Manager>;

    private sealed class Plain : Singleton<Plain>
    {
        public int SetUps { get; private set; }

        protected override void Initialize() => SetUps++;
    }
}
