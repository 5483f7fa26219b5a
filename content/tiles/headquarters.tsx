<?xml version="1.0" encoding="UTF-8"?>
<tileset version="1.8" tiledversion="1.8.2" name="headquarters" tilewidth="16" tileheight="16" tilecount="1664" columns="16">
 <properties>
  <property name="far" type="float" value="0.5"/>
  <property name="light" type="color" value="#6c6b80"/>
  <property name="air" value="dust"/>
 </properties>
 <image source="../../made/tiles/headquarters.png" width="256" height="1664"/>
</tileset>
