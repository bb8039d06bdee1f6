// Small plants, many in one mesh: they sway, and shrink into the ground where they would only glitter. The second texture
// coordinates tell where each is rooted. Clay otherwise.
color _Color #ffffff
float _Near 42
float _Far 62
float _Wind 0.16

vertex:
void modifyVertex(inout vec3 position, inout vec3 normal)
{
    vec3 root = a_uv1.xyz, way = position - root;
    // Patches of plants are never turned.
    vec2 place = root.xz + vec2(i_x.w, i_z.w);
    float gust = sin(u_time * 1.3 + place.x * 0.35 + place.y * 0.22) * 0.6 + sin(u_time * 2.9 + place.x * 1.7 - place.y * 1.1) * 0.4;
    way.xz += vec2(gust, gust * 0.3) * way.y * _Wind;
    position = root + way * (1.0 - smoothstep(_Near, _Far, distance(place, u_eye.xz)));
}

surface:
void surface(inout Surface s)
{
    s.color *= _Color.rgb;
    s.sheen = 0.10;
    s.rim = 0.32;
}
