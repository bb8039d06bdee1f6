// A bright line round a thing that can be played with: its back side, pushed outwards along the fourth set of texture
// coordinates. As wide from near as from some way off; what is further away has a thinner one, and at last none.
color _Color #ffe75e
float _Width 0.008
cull Front
blend Alpha
// Before all else that is see-through, so that all lines are drawn in one go.
queue 2900
reach 26

vertex:
void modifyVertex(inout vec3 position, inout vec3 normal) { normal = a_uv3.xyz; }
void modifyWorld(inout vec3 position, inout vec3 normal)
{
    // Only here, so that large and stretched things have no thicker one. What is as small as a crumb, as it waits for its turn, has none.
    float part = min(length(vec3(i_x.x, i_y.x, i_z.x)) * 10.0, 1.0) * dot(a_uv3.xyz, a_uv3.xyz);
    position += normal * (part * _Width * min(distance(u_eye, position), 11.0));
}

surface:
void surface(inout Surface s)
{
    s.color = _Color.rgb;
    s.alpha = _Color.a * (1.0 - smoothstep(13.0, 26.0, g_distance));
    s.lit = 0.0;
    s.haze = 0.0;
}
