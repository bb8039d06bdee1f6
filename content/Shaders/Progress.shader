// Clay without colour that fills with its own colour from a lower to an upper point of the world.
like Sculpt
vector _BottomLimit 0 0 0 0
vector _TopLimit 0 1 0 0
float _DownloadProgress 1

surface:
void surface(inout Surface s)
{
    likeSurface(s);
    vec3 way = _TopLimit.xyz - _BottomLimit.xyz;
    float height = dot(v_world - _BottomLimit.xyz, way) / max(dot(way, way), 1e-6);
    float pale = dot(s.color, vec3(0.3, 0.59, 0.11)) * 0.5 + 0.35;
    s.color = mix(vec3(pale), s.color, step(height, _DownloadProgress) * step(0.0001, _DownloadProgress));
}
