using System;
using System.Collections.Generic;
using System.IO;
using System.Linq;
using System.Text;
using System.Threading;
using System.Threading.Tasks;
using Engine;
using Engine.Content;
using Engine.Numbers;
using Engine.Objects;
using Newtonsoft.Json;
using Roded.Serialization;
using Roded.Serialization.IO;
using Roded.Serialization.Json;
using Roded.Types;
using JsonSerializer = Roded.Serialization.Json.JsonSerializer;

namespace Roded.Tests.Serialization;

public sealed class SerializationTests : RodedTest, IAsyncSerializer
{
    private readonly TaskCompletionSource _work = new();

    private string Folder => App.Options.UserFolder;

    [Fact]
    public void Shared_objects_come_back_shared_and_of_their_own_type()
    {
        var turn = new Quaternion(0.1f, 0.2f, 0.3f, 0.9f);
        var dog = new Dog { Name = "Dorvo", Home = new Vector3(1, 2, 3), Turn = turn, Likes = new Dictionary<string, object> { ["ball"] = 3L } };
        dog.Friends = [dog, new Animal { Name = "Cat" }];
        var serializer = DataAsset.Create<JsonSerializerAsset>();
        var bytes = serializer.ToBytes<Animal>(dog);
        var back = Assert.IsType<Dog>(serializer.FromBytes<Animal>(bytes));
        Assert.Equal(("Dorvo", new Vector3(1, 2, 3), turn, 3L), (back.Name, back.Home, back.Turn, back.Likes["ball"]));
        Assert.Same(back, back.Friends[0]);
        Assert.Equal(typeof(Animal), back.Friends[1].GetType());

        Assert.Equal("x", serializer.FromBytes<Animal>(Encoding.UTF8.GetBytes("\uFEFF{ \"Name\": \"x\", \"Unknown\": [1] }")).Name);
        Assert.Throws<ArgumentNullException>("graph", () => serializer.ToBytes<Animal>(null));
        Assert.Throws<ArgumentNullException>("type", () => serializer.FromBytes(null, null));
    }

    [Theory]
    [InlineData("System.IO.FileInfo, System.Private.CoreLib")]
    [InlineData("System.Collections.Generic.List`1[[System.Diagnostics.Process, System.Diagnostics.Process]], System.Private.CoreLib")]
    [InlineData("Engine.Objects.SceneObject, Engine")]
    [InlineData("Roded.Timing.AutoTimer, Roded")]
    [InlineData("Roded.Configurations.DataServerClientLocale, Roded")]
    public void A_file_can_only_name_data(string type)
        => Assert.Throws<JsonSerializationException>(() => Read<Dog>($$"""{ "Likes": { "x": { "$type": "{{type}}" } } }"""));

    [Fact]
    public void A_member_brings_in_nothing_that_a_file_can_not_name()
    {
        var serializer = new JsonSerializer();
        var pair = serializer.FromBytes<StringSceneObjectPair>(serializer.ToBytes(new StringSceneObjectPair { Key = "nobody" }));
        Assert.Equal(("nobody", null), (pair.Key, pair.Value));
        Assert.Throws<JsonSerializationException>(() => Read<StringSceneObjectPair>("""{ "_value": { "Name": "x" } }"""));
        Assert.Throws<JsonSerializationException>(() => Read<Type>("\"System.IO.FileInfo, System.Private.CoreLib\""));
    }

    [Theory]
    [InlineData("", "[]")]
    [InlineData("System.Collections.Generic.List`1[[", ", System.Private.CoreLib]]")]
    public void Names_of_types_inside_each_other_without_end_are_refused(string before, string after)
    {
        var name = string.Concat(Enumerable.Repeat(before, 50_000)) + "System.Int32" + string.Concat(Enumerable.Repeat(after, 50_000));
        Assert.Throws<JsonSerializationException>(() => Read<object>($$"""{ "$type": "{{name}}, System.Private.CoreLib" }"""));
        Assert.Throws<JsonSerializationException>(() => Read<Type>($"\"{name}, System.Private.CoreLib\""));
        Assert.Null((Type)Read<SerializableType>($$"""{ "_typeName": "{{name}}", "_assemblyName": "System.Private.CoreLib" }"""));
    }

    [Fact]
    public void What_can_be_written_can_be_read()
    {
        var serializer = new JsonSerializer();
        var row = Row(200);
        var back = serializer.FromBytes<Animal>(serializer.ToBytes(row));
        for (; row.Friends is not null; row = row.Friends[0], back = back.Friends[0])
        {
            Assert.Equal(row.Name, back.Name);
        }
        // As many would use up the stack.
        Assert.Throws<JsonSerializationException>(() => serializer.ToBytes(Row(20_000)));

        static Animal Row(int length)
        {
            var first = new Animal();
            for (; length > 0; length--)
            {
                first = new Animal { Name = $"{length}", Friends = [first] };
            }
            return first;
        }
    }

    [Theory]
    [InlineData("""{ "$type": null "x" }""")]
    [InlineData("""{ "Picture": "!" }""")]
    [InlineData("""{ "Name": """)]
    [InlineData("""{ "$type": "Dog, Nowhere" }""")]
    public void A_damaged_file_is_one_kind_of_error(string text)
        => Assert.ThrowsAny<JsonException>(() => Read<Dog>(text));

    [Fact]
    public void Objects_travel_with_their_type_for_those_who_do_not_know_it()
    {
        var serializer = new JsonSerializer();
        var stream = new MemoryStream();
        serializer.WriteTypeless(stream, new Dog { Name = "one" });
        serializer.WriteTypeless(stream, new List<int> { 2 });
        stream.Position = 0;
        Assert.Equal("one", Assert.IsType<Dog>(serializer.ReadTypeless(stream)).Name);
        Assert.Equal([2], Assert.IsType<List<int>>(serializer.ReadTypeless(stream)));
        Assert.Null(serializer.ReadTypeless(stream));
        Assert.Throws<JsonSerializationException>(() => serializer.WriteTypeless(stream, new FileInfo("x")));
    }

    [Fact]
    public void A_type_is_known_by_its_name_in_any_case_and_version()
    {
        SerializableType dog = typeof(Dog);
        Assert.Equal(typeof(Dog), (Type)dog);
        var loud = Make(dog.TypeName.ToUpperInvariant(), dog.AssemblyName);
        Assert.True(dog == loud && dog.GetHashCode() == loud.GetHashCode() && dog != null);
        Assert.Equal(typeof(Dog), (Type)Make(dog.TypeName, dog.AssemblyName.Replace("Version=1", "Version=9")));
        foreach (var (type, assembly) in new[] { ("", "Roded"), ("Dog", ""), ("Dog", "Nowhere"), ("[[", ",,="), (null, null) })
        {
            Assert.Null((Type)Make(type, assembly));
        }

        static SerializableType Make(string type, string assembly)
        {
            var made = new SerializableType();
            var members = AuthoredType.Of(typeof(SerializableType));
            members.Find("_typeName")!.Set(made, type);
            members.Find("_assemblyName")!.Set(made, assembly);
            return made;
        }
    }

    [Fact]
    public void A_file_is_replaced_only_by_a_whole_one()
    {
        var path = Path.Combine(Folder, "a/b/pup.txt");
        var completed = 0;
        Write("first");
        Frames(1);
        Assert.False(File.Exists(path));
        _work.SetResult();
        Frames(1);
        Assert.Equal(("first", 1), (File.ReadAllText(path), completed));

        Write("broken");
        Frames(1);
        Assert.Equal(("first", 1), (File.ReadAllText(path), completed));
        Assert.Single(Directory.GetFiles(Path.GetDirectoryName(path)!));
        Assert.Equal("IOException: the disk is full", Assert.Single(Complaints));

        var reading = new ObjectFileReadOperation<string>(this);
        reading.Completed += _ => completed++;
        reading.Execute(path + "x", default);
        Assert.Equal((2, null), (completed, reading.Result));
        reading.Execute(path, default);
        Assert.Equal((3, "first"), (completed, reading.Result));

        void Write(string text)
        {
            var writing = new ObjectFileWriteOperation<string>(this);
            writing.Completed += _ => completed++;
            writing.Execute(path, text, default);
        }
    }

    [Fact]
    public void Upgrades_run_until_all_have_succeeded()
    {
        // The game is version 0.0.0 here.
        Upgrade.Fails = true;
        Assert.False(SerializationUpgrader.TryUpgrade());
        Assert.Null(SerializationVersionInfo.InstallVersion);
        Upgrade.Fails = false;
        Assert.True(SerializationUpgrader.TryUpgrade());
        Assert.True(SerializationUpgrader.TryUpgrade());
        Assert.Equal((2, new Version(0, 0, 0)), (Upgrade.Runs, SerializationVersionInfo.InstallVersion));
        SerializationVersionInfo.InstallVersion = new Version(0, 0);
        SerializationUpgrader.TryUpgrade();
        Assert.Equal(3, Upgrade.Runs);
    }

    async Task IAsyncSerializer.WriteObjectAsync<T>(Stream stream, T graph, CancellationToken cancellationToken)
    {
        await _work.Task;
        stream.Write(Encoding.UTF8.GetBytes(graph.ToString()!));
        if (graph is "broken")
        {
            throw new IOException("the disk is full");
        }
    }

    Task<T> IAsyncSerializer.ReadObjectAsync<T>(Stream stream, CancellationToken cancellationToken)
        => Task.FromResult((T)(object)new StreamReader(stream).ReadToEnd());

    Task<object> IAsyncSerializer.ReadObjectAsync(Type type, Stream stream, CancellationToken cancellationToken) => throw new NotSupportedException();

    Task IAsyncSerializer.WriteObjectAsync(Type type, Stream stream, object graph, CancellationToken cancellationToken) => throw new NotSupportedException();

    private static T Read<T>(string text) => new JsonSerializer().FromBytes<T>(Encoding.UTF8.GetBytes(text));

    [Serializable]
    private class Animal
    {
        public string Name;
        public List<Animal> Friends;
    }

    [Serializable]
    private sealed class Dog : Animal
    {
        public Vector3 Home;
        public Quaternion Turn;
        public Dictionary<string, object> Likes;
        public byte[] Picture;
    }

    private sealed class Upgrade : ISerializationUpgrade
    {
        public static bool Fails;
        public static int Runs;

        public bool TryUpgrade()
        {
            Runs++;
            return !Fails;
        }
    }
}
