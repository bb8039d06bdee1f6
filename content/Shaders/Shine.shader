// A picture with a gleam that runs over it, from its lower left to its upper right.
float _ShineLocation 0
float _ShineWidth 0.2
texture _MainTex white
blend Alpha
cull None

surface:
#ifdef USE_CANVAS
vec4 flatColor(vec4 color, vec2 uv, vec2 extra)
{
    vec4 picture = texture(u_texture, uv) * color;
    // Between two gleams it waits at 0.15, which has to lie outside.
    float away = abs(uv.x * 0.8 + (1.0 - uv.y) * 0.2 + 0.3 - _ShineLocation);
    picture.rgb = mix(picture.rgb, vec3(1.0), 0.65 * smoothstep(_ShineWidth * 0.5, 0.0, away));
    return picture;
}
#endif
