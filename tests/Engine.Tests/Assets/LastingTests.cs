/*
 * Ends and starts the app several times in one process to check what is carried from one game to
 * the next. Unchanged content may be kept, but changes made to objects in memory must not show,
 * while changed files and faulty files must.
 */
using System.IO;
using Engine.Assets;
using Engine.Drawing;
using Engine.Objects;

namespace Engine.Tests.Assets;

public sealed class LastingTests : EngineTest
{
    [Fact]
    public void The_next_game_of_a_process_reads_only_what_was_changed_or_wrong()
    {
        Write("House.template.json", """{ "children": [{ "use": "Door" }] }""");
        Write("Door.template.json", """{ "children": [{ "name": "Bell" }] }""");
        Write("Oven.template.json", """{ "smoke": 1 }""");
        StartAnew();
        var house = Resources.Load<SceneObject>("House")!;
        // Changes only the object in memory; the next game has to see the name from the file
        // again.
        house.Name = "Hut";
        StartAnew();
        var next = Resources.Load<SceneObject>("House")!;
        Assert.NotSame(house, next);
        Assert.Equal(("House", "Bell"), (next.Name, next.Transform.Find("Door")!.Children[0].SceneObject.Name));
        File.WriteAllText(Path.Combine(ContentRoot, "Door.template.json"), """{ "children": [{ "name": "Cat" }] }""");
        StartAnew();
        // House.template.json itself was not touched, so what is kept for it has to depend on the
        // templates it places.
        Assert.Equal("Cat", Resources.Load<SceneObject>("House")!.Transform.Find("Door")!.Children[0].SceneObject.Name);
        // Each game reports the mistake.
        for (var game = 1; game <= 2; game++)
        {
            Complaints.Clear();
            Resources.Load<SceneObject>("Oven");
            Assert.Contains("smoke", Assert.Single(Complaints));
            StartAnew();
        }
    }

    [Fact]
    public void Who_changes_what_all_share_is_told()
    {
        // Content that has only just come is read again.
        Directory.SetLastWriteTimeUtc(ContentRoot, System.DateTime.UtcNow.AddMinutes(-1));
        StartAnew();
        var mesh = Lasting.Watch(new Mesh { Name = "Hat", Vertices = [default, new(1, 0), new(0, 1)], Triangles = [[0, 1, 2]] });
        App.End();
        Assert.Empty(Complaints);
        // Writes into a vertex in place, with no setter of the mesh involved, so the change can
        // only be found by looking at the contents again. The first End shows that an untouched
        // mesh raises no complaint.
        mesh.Vertices[1].Y = 2;
        StartAnew();
        App.End();
        Assert.Contains("\"Hat\" was changed", Assert.Single(Complaints));
    }

    private static void StartAnew()
    {
        // Also called when the app has already ended, so End has to bear a second call.
        App.End();
        App.Start(new AppOptions { ContentRoot = App.Options.ContentRoot, UserFolder = App.Options.UserFolder, Assemblies = App.Options.Assemblies, HasWindow = false, HasFixedClock = true });
    }
}
