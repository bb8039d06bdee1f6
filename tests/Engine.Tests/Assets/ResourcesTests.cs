/*
 * Covers how assets are named, loaded, shared and released. Marbles are the measuring tool:
 * MarbleReader notes a thread for each read, so a test can tell both how often something was read
 * and whether the main thread did it. The tests about release watch objects through weak
 * references. They keep strong references inside small methods that are not inlined, because a
 * leftover local in the test would keep the asset alive.
 */
using System;
using System.Collections.Concurrent;
using System.Collections.Generic;
using System.IO;
using System.Linq;
using System.Runtime.CompilerServices;
using System.Threading;
using System.Threading.Tasks;
using Engine.Assets;
using Engine.Objects;

namespace Engine.Tests.Assets;

public sealed class ResourcesTests : EngineTest
{
    [Fact]
    public void Paths_have_no_ending_and_the_wanted_type_decides()
    {
        Write("Configs/Pups.json", "{}");
        Write("Configs/Pups.template.json", "{ \"name\": \"Pup\" }");
        Write("Configs/More/Cats.xml", "<cats/>");
        Assert.Equal("{}", Resources.Load<TextAsset>("Configs/Pups")!.Text);
        Assert.Equal("Pup", Resources.Load<SceneObject>("Configs/Pups")!.Name);
        // The case of a path counts, on file systems that ignore it as well.
        Assert.Null(Resources.Load<TextAsset>("Configs/pups"));
        Assert.Null(Resources.Load<Engine.Sound.SoundClip>("Configs/Pups"));
        // One text from the folder itself and one from the folder below; the template is not
        // handed out as text.
        Assert.Equal(2, Resources.LoadAll<TextAsset>("Configs").Count);
        Assert.Equal("Configs/Pups", AssetKeys.PathOf("Pups"));
        // Goes from the name to its Guid and back to the full path, so both kinds of key lead to
        // the same asset.
        Assert.Equal("Configs/Pups", AssetKeys.PathOf(AssetKeys.GuidOf("Pups")));
    }

    [Theory]
    [InlineData("../secret")]
    [InlineData("Configs/../../secret")]
    [InlineData("/etc/passwd")]
    [InlineData("..\\secret")]
    [InlineData("")]
    [InlineData(null)]
    public void Nothing_outside_the_folder_can_be_named(string? path)
    {
        // The file really exists outside the folder, so a null below is a refusal and not just a
        // missing file.
        File.WriteAllText(Path.Combine(ContentRoot, "../secret.txt"), "secret");
        Write("Configs/A.txt", "a");
        // The link's own name lies inside the folder; only its target does not.
        File.CreateSymbolicLink(Path.Combine(ContentRoot, "link.txt"), Path.Combine(ContentRoot, "../secret.txt"));
        // Makes the resources look at the folder again, now that the files and the link are there.
        Resources.Reset();
        Assert.Null(Resources.Load<TextAsset>(path!));
        Assert.Null(Resources.Load<TextAsset>("link"));
    }

    [Fact]
    public void Loads_end_in_a_later_frame_and_what_was_released_reaches_nobody()
    {
        Write("Bird.template.json", "{}");
        var parent = new SceneObject("Parent").Transform;
        AssetHandle<SceneObject> kept = Loading.InstantiateAsync("Bird", parent), released = Loading.InstantiateAsync("Bird", parent);
        var missing = Loading.LoadAsync<SceneObject>("Nothing");
        var nowhere = Scenes.LoadAsync("Nowhere");
        released.Completed += _ => Assert.Fail("nobody should hear of it");
        released.Release();
        // Even a load that is bound to fail is not done before a frame has passed.
        Assert.False(kept.IsDone || missing.IsDone);
        Frames(3);
        Assert.Equal(AssetStatus.Succeeded, kept.Status);
        Assert.Equal((AssetStatus.Failed, AssetStatus.Failed), (missing.Status, nowhere.Status));
        // Releasing a handle whose load failed must do no harm.
        nowhere.Release();
        // Two copies were asked for under this parent, but the released one must not arrive.
        Assert.Equal(1, parent.ChildCount);
        kept.Release();
        Frames(1);
        // Releasing the handle of a copy also removes the copy from the scene.
        Assert.Equal(0, parent.ChildCount);

        // The parent goes while the load is under way. The handle then fails, and no copy may be
        // left behind without a parent.
        var late = Loading.InstantiateAsync("Bird", parent);
        DestroyNow(parent.SceneObject);
        Frames(3);
        Assert.Equal(AssetStatus.Failed, late.Status);
        Assert.Null(Scenes.FindObject("Bird(Clone)"));
    }

    [Fact]
    public void All_that_a_load_leads_to_is_read_once_and_in_the_background()
    {
        // Bag and Sack refer to each other and share Blue, so a loader without a memory of what it
        // has begun would run in circles or read Blue twice.
        Write("Bag.asset.json", """{ "type": "MarbleBag", "Marbles": ["Red", "Blue"], "Other": "Sack" }""");
        Write("Sack.asset.json", """{ "type": "MarbleBag", "Marbles": ["Blue", "Green"], "Other": "Bag" }""");
        Array.ForEach(["Red", "Blue", "Green"], name => Write(name + ".marble", "round"));
        MarbleReader.Threads.Clear();

        var loading = Loading.LoadAsync<MarbleBag>("Bag");
        Frames(2);

        var bag = loading.Result!;
        // Following Other twice leads back to the very same object, so the circle was closed and
        // not copied.
        Assert.Same(bag, bag.Other!.Other);
        Assert.Same(bag.Marbles[1], bag.Other.Marbles[0]);
        // One entry per read, not per thread: three marbles, three reads, though they are named
        // four times.
        Assert.Equal(3, MarbleReader.Threads.Count);
        Assert.DoesNotContain(Environment.CurrentManagedThreadId, MarbleReader.Threads);
    }

    [Fact]
    public void A_scene_reads_in_the_background_what_stands_in_one_copy_of_a_template_and_is_exchanged_in_the_next()
    {
        // The first nest keeps the red bird and the second exchanges it for the blue one. Both
        // marbles therefore have to be found before the scene is built, including the one that
        // only a "set" leads to.
        Write("Nest.template.json", """{ "children": [{ "name": "Bird", "use": "RedBird" }] }""");
        Write("RedBird.template.json", """{ "components": [{ "type": "MarbleEater", "Marble": "Red" }] }""");
        Write("BlueBird.template.json", """{ "components": [{ "type": "MarbleEater", "Marble": "Blue" }] }""");
        Write("Wood.scene.json", """{ "objects": [{ "use": "Nest" }, { "use": "Nest", "set": { "Bird.use": "BlueBird" } }] }""");
        Array.ForEach(["Red", "Blue"], name => Write(name + ".marble", "round"));
        MarbleReader.Threads.Clear();

        Scenes.LoadAsync("Wood", LoadMode.Additive);
        Frames(3);

        // Two different living marbles, one for each bird.
        Assert.Equal(2, Scenes.FindComponents<MarbleEater>().Select(static bird => bird.Marble).Distinct().Count(static marble => Alive(marble)));
        Assert.Equal(2, MarbleReader.Threads.Count);
        // A marble missed in the background would be read on this thread while the scene is built.
        Assert.DoesNotContain(Environment.CurrentManagedThreadId, MarbleReader.Threads);
    }

    [Fact]
    public void What_is_being_loaded_is_not_read_again_for_those_that_refer_to_it()
    {
        Write("Red.marble", "round");
        MarbleReader.Threads.Clear();
        // Makes the reader ask for the very marble that it is reading at that moment.
        MarbleReader.Refers = "Red";
        Resources.Load<Marble>("Red");
        MarbleReader.Refers = "";
        // A second read would come on another thread, so the test gives it 300 ms to show up
        // before it is satisfied.
        Assert.False(SpinWait.SpinUntil(static () => MarbleReader.Threads.Count > 1, 300));
    }

    [Fact]
    public async Task Files_that_change_while_they_are_read_are_read_anew()
    {
        // 50,000 children make the read long enough for the second write to fall into it.
        Write("Bird.template.json", $$"""{ "name": "Old", "children": [{{string.Join(',', Enumerable.Repeat("{}", 50000))}}] }""");
        var old = Resources.ReadAhead(ContentFiles.Find("Bird")[0], typeof(SceneObject))!;
        await Task.Delay(5);
        Write("Bird.template.json", """{ "name": "New" }""");
        // The outdated read is waited for, so that its result has every chance to win before Load
        // is asked.
        await old.Done;
        Assert.Equal("New", Resources.Load<SceneObject>("Bird")!.Name);
    }

    [Fact]
    public void What_nobody_refers_to_is_released()
    {
        Write("Bird.template.json", "{}");
        Write("Cat.template.json", "{}");
        var (bird, cat) = LoadBoth();
        var handle = Resources.ReleaseUnused();
        // Releasing is work for later frames as well, so the handle cannot be done yet.
        Assert.False(handle.IsDone);
        Frames(2);
        Assert.True(handle.IsDone);
        // A thread that has just read it may hold it a moment longer.
        Assert.True(SpinWait.SpinUntil(() => IsGone(bird) || Release(), 30_000));
        // The cat is held by a local variable, so it must survive the same rounds that release the
        // bird.
        Assert.Same(cat, Resources.Load<SceneObject>("Cat"));

        static bool Release()
        {
            // Unused assets are only released after a while.
            Frames(3, 10);
            Resources.ReleaseUnused();
            Frames(2);
            return false;
        }
    }

    [Fact]
    public void What_content_refers_to_stays_as_long_as_somebody_has_it()
    {
        // Sack is loaded only because Bag refers to it, and the test itself holds it just weakly.
        Write("Sack.asset.json", """{ "type": "MarbleBag" }""");
        Write("Bag.asset.json", """{ "type": "MarbleBag", "Other": "Sack" }""");
        // Only the stack of a method that has ended holds nothing for sure.
        var owner = new AssetHandle<MarbleBag>[1];
        var sack = LoadBag(owner);
        // Another scene may need the asset soon.
        Frames(300, 0.1f);
        GC.Collect();
        // Only the bag's Other field keeps the sack, and the bag in turn is kept by the handle in
        // the array.
        Assert.True(IsThere(sack));

        Release(owner);
        // Waits for both: the sack has to be collected, and the bag and the sack must each have
        // been disabled.
        Assert.True(SpinWait.SpinUntil(() => Collect() && !IsThere(sack) && MarbleBag.Disabled == 2, 30_000));
        Frames(1);
        // One more frame must not disable either of them a second time.
        Assert.Equal(2, MarbleBag.Disabled);

        static bool Collect()
        {
            GC.Collect();
            GC.WaitForPendingFinalizers();
            Frames(1);
            return true;
        }
    }

    [Fact]
    public void A_model_is_not_read_again_while_a_copy_stands()
    {
        Write("Bird.template.json", """{ "components": ["MeshRenderer"] }""");
        // The handle stays behind in CopyBird, so from here on only the copy can lead to the model
        // it was made from.
        var copy = CopyBird();
        Frames(300, 0.1f);
        GC.Collect();
        // Reading the file again would give a different object from the one the copy names as its
        // origin.
        Assert.Same(copy.Origin, Resources.Load<SceneObject>("Bird"));
    }

    [MethodImpl(MethodImplOptions.NoInlining)]
    private static SceneObject CopyBird()
    {
        var handle = Loading.LoadAsync<SceneObject>("Bird");
        Frames(2);
        return Instantiate(handle.Result!);
    }

    /// <summary>
    /// Puts the handle into the caller's array instead of returning it, so that the caller's stack
    /// holds neither the handle nor the bag, and clearing up can be tested with Release.
    /// </summary>
    [MethodImpl(MethodImplOptions.NoInlining)]
    private static WeakReference<MarbleBag> LoadBag(AssetHandle<MarbleBag>[] owner)
    {
        owner[0] = Loading.LoadAsync<MarbleBag>("Bag");
        Frames(2);
        return new WeakReference<MarbleBag>(owner[0].Result!.Other!);
    }

    [MethodImpl(MethodImplOptions.NoInlining)]
    private static void Release(AssetHandle<MarbleBag>[] owner) => owner[0].Release();

    [MethodImpl(MethodImplOptions.NoInlining)]
    private static bool IsThere(WeakReference<MarbleBag> bag) => bag.TryGetTarget(out _);

    // A method of its own, as a variable of the test would still hold the asset.
    [MethodImpl(MethodImplOptions.NoInlining)]
    private static bool IsGone(WeakReference<SceneObject> asset) => !asset.TryGetTarget(out _);

    /// <summary>
    /// Returns the bird weakly and the cat strongly, which is the whole difference between the two
    /// in the test.
    /// </summary>
    [MethodImpl(MethodImplOptions.NoInlining)]
    private static (WeakReference<SceneObject>, SceneObject) LoadBoth()
        => (new WeakReference<SceneObject>(Resources.Load<SceneObject>("Bird")!), Resources.Load<SceneObject>("Cat")!);
}

public sealed class Marble : EngineObject;

public sealed class MarbleBag : DataAsset
{
    /// <summary>
    /// Goes back to zero whenever a bag is enabled, so it counts the bags disabled since the last
    /// one came.
    /// </summary>
    public static int Disabled;

    public List<Marble> Marbles = [];
    public MarbleBag? Other;

    protected internal override void OnAssetEnabled() => Disabled = 0;

    protected internal override void OnAssetDisabled() => Disabled++;
}

public sealed class MarbleEater : SceneComponent
{
    public Marble? Marble;
}

/// <summary>Remembers on which threads it has read.</summary>
public sealed class MarbleReader : AssetReader
{
    /// <summary>
    /// Reads can run on several threads at once, hence a collection that allows that. Tests clear
    /// it before they count.
    /// </summary>
    public static ConcurrentBag<int> Threads { get; } = [];

    /// <summary>The asset to which all marbles refer.</summary>
    public static string Refers { get; set; } = "";

    public override string[] Endings => [".marble"];

    public override Type[] Makes => [typeof(Marble)];

    public override object Read(AssetFile file, Type wanted)
    {
        Threads.Add(Environment.CurrentManagedThreadId);
        // Asks for another marble in the middle of a read, which is how a test can make an asset
        // refer to itself.
        Resources.ReadAhead(Refers, typeof(Marble));
        // Any other text throws, so a marble file written by a test has to say exactly "round".
        return file.Text == "round" ? new Marble() : throw new FormatException("A marble is round.");
    }
}
