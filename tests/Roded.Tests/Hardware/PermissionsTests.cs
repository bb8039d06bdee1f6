/*
 * Checks that PermissionsService asks the system for a permission and raises Updated with the
 * answer, and that Permissions keeps a status in the preferences. TestPermissions plays the
 * system: a request leaves the name of an object and a method with it, and Answer grants the type
 * and sends a message to that listener. Its state is static, so the granted types are cleared
 * before use.
 */
using System.Collections.Generic;
using Engine.Objects;
using Roded.Hardware;
using Roded.Platforms.Plugins;

namespace Roded.Tests.Hardware;

public sealed class PermissionsTests : RodedTest
{
    [Fact]
    public void The_player_is_asked_for_what_is_not_granted_and_every_listener_hears_the_answer()
    {
        Plugin.Replace("com.roded.permissions.Permissions", typeof(TestPermissions));
        TestPermissions.Granted.Clear();
        var service = new PermissionsService();
        var heard = new List<string>();
        service.Updated += permission => heard.Add(permission.ID);

        // A permission with an ID that the service doesn't know raises no event. The two requests
        // for the camera share one answer and are heard once.
        service.Request(new Permission("Permission.Contacts"));
        service.Request(service.Camera);
        service.Request(service.Camera);
        Assert.False(service.IsAllowed(service.Camera));
        TestPermissions.Answer(PermissionMediaType.Camera);
        // A permission is known by its ID, so a new object with the same ID is allowed too.
        Assert.True(service.IsAllowed(new Permission("Permission.Camera")));
        Assert.Equal(["Permission.Camera"], heard);

        heard.Clear();
        // The camera is granted by now, so its event comes without an answer from the system.
        service.Request(service.Camera);
        service.Request(service.Microphone);
        TestPermissions.Answer(PermissionMediaType.Mic);
        Assert.Equal(["Permission.Camera", "Permission.Microphone"], heard);
    }

    [Fact]
    public void The_game_remembers_what_it_noted()
    {
        Assert.Equal(PermissionStatusType.Unknown, Permissions.GetRodedStatus(PermissionMediaType.Storage));
        Permissions.SetRodedStatus(PermissionMediaType.Storage, PermissionStatusType.Denied);
        Assert.Equal(PermissionStatusType.Denied, Permissions.GetRodedStatus(PermissionMediaType.Storage));
        // The key is made from the name of the media type and the value is the number of the
        // status. Renaming or renumbering either enum would lose what players have stored.
        Assert.Equal(2, Engine.Device.Preferences.GetInt("Storage_RODED_PERMISSION_STATUS"));
    }

    private static class TestPermissions
    {
        /// <summary>
        /// Keeps only the latest request, so Answer has to follow a request.
        /// </summary>
        private static (string Name, string Method) s_listener;

        public static HashSet<int> Granted { get; } = [];

        public static bool CheckPermission(int type) => Granted.Contains(type);

        public static void RequestPermission(int type, string name, string method) => s_listener = (name, method);

        public static void Answer(PermissionMediaType type)
        {
            Granted.Add((int)type);
            Assert.True(Scenes.SendMessage(s_listener.Name, s_listener.Method, "GRANTED"));
        }
    }
}
