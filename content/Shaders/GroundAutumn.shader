// Ground in autumn: the grass is tired, and leaves lie on it, most of them where the wind has left them.
like Ground

surface:
void surface(inout Surface s)
{
    likeSurface(s);
    float green = smoothstep(0.03, 0.14, s.color.g - max(s.color.r, s.color.b));
    float light = dot(s.color, vec3(0.3, 0.6, 0.1));
    s.color = mix(s.color, mix(vec3(1.05, 1.02, 0.5), vec3(1.14, 0.92, 0.46), soft(v_world.xz * 0.11 + 3.0)) * light, green * 0.75);
#ifndef LOW_END_DEVICE
    vec2 p = v_world.xz * 2.1, cell = floor(p), off = vec2(dots(cell + 3.1), dots(cell + 7.7)) - 0.5;
    float turn = off.x * 6.0;
    vec2 way = mat2(cos(turn), sin(turn), -sin(turn), cos(turn)) * (fract(p) - 0.5 - off * 0.35);
    float leaf = 1.0 - smoothstep(0.17, 0.23, length(way * vec2(1.0, 1.9)));
    float drift = step(1.0 - smoothstep(0.35, 0.8, soft(v_world.xz * 0.15 + 4.2)) * 0.8, dots(cell));
    vec3 color = mix(vec3(0.93, 0.66, 0.2), vec3(0.84, 0.33, 0.2), step(0.0, off.y));
    s.color = mix(s.color, color * (0.9 + 0.2 * step(0.0, way.y)), leaf * drift * mix(0.35, 1.0, green));
#endif
}
