// Ground in spring: the grass is young, and petals have blown over it.
like Ground

surface:
void surface(inout Surface s)
{
    likeSurface(s);
    float green = smoothstep(0.03, 0.14, s.color.g - max(s.color.r, s.color.b));
    s.color = mix(s.color, s.color * vec3(0.97, 1.07, 0.9), green);
#ifndef LOW_END_DEVICE
    vec2 p = v_world.xz * 3.4, cell = floor(p), off = vec2(dots(cell + 3.1), dots(cell + 7.7)) - 0.5;
    float petal = 1.0 - smoothstep(0.1, 0.16, length((fract(p) - 0.5 - off * 0.5) * vec2(1.0, 1.5)));
    float drift = smoothstep(0.5, 0.72, soft(v_world.xz * 0.17 + 1.7)) * step(0.45, dots(cell));
    s.color = mix(s.color, mix(vec3(1.0, 0.8, 0.87), vec3(1.0, 0.95, 0.95), off.x + 0.5), petal * drift * green * 0.9);
#endif
}
